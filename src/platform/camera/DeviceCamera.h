#pragma once

#include "camera/Camera.h"
#include "kernel/Loop.h"

namespace poker {

// A camera of Linux.
class DeviceCamera final : public Camera {
public:
    static std::vector<Ref<Camera>> find();

    DeviceCamera(std::string file, Text name) : file_(std::move(file)), name_(std::move(name)) {}
    ~DeviceCamera() override { DeviceCamera::stop(); }

    Text name() const override { return name_; }

private:
    void start() override;
    void stop() override;
    void await();
    void read();

    std::string file_;
    Text name_;
    int descriptor_ = -1;
    int width_ = 0; // as the device has it
    int height_ = 0;
    Ref<Registration> ready_;
};

// Linux asks nobody: what counts is whether a device may be opened.
class DeviceCameraPermission final : public Permission {
public:
    Text status() const override;
};

} // namespace poker
