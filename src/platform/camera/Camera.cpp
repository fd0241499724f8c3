#include "camera/Camera.h"

#include "camera/DeviceCamera.h"
#include "kernel/Loop.h"

namespace poker {

namespace {
constexpr double SILENCE = 1000; // milliseconds without a picture
} // namespace

struct Camera::Use : Object {
    explicit Use(Camera& used) : camera(&used) {
        if (camera->numUsers_++ == 0) camera->start();
    }
    ~Use() override {
        if (--camera->numUsers_ > 0) return;
        camera->stop();
        camera->lastFrame_ = -1;
    }
    Ref<Camera> camera;
};

std::vector<Ref<Camera>>& Camera::all() {
    static std::vector<Ref<Camera>> cameras;
    if (cameras.empty()) cameras = DeviceCamera::find();
    return cameras;
}

Ref<Permission>& Camera::permission() {
    static Ref<Permission> permission = make<DeviceCameraPermission>();
    return permission;
}

Ref<Object> Camera::film() {
    return make<Use>(*this);
}

double Camera::activityLevel() const {
    return lastFrame_ >= 0 && Loop::current().time() - lastFrame_ < SILENCE ? 100 : -1;
}

void Camera::show(Frame frame) {
    lastFrame_ = Loop::current().time();
    filmed.dispatch(std::make_shared<const Frame>(std::move(frame)));
}

} // namespace poker
