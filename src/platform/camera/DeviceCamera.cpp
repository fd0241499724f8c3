#include "camera/DeviceCamera.h"

#include <fcntl.h>
#include <libv4l2.h>
#include <linux/videodev2.h>
#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>

#include "kernel/Trace.h"

namespace poker {

namespace {

std::vector<std::string> deviceFiles() {
    std::vector<std::string> files;
    for (int i = 0; i < 64; ++i) {
        const std::string file = "/dev/video" + std::to_string(i);
        if (::access(file.c_str(), F_OK) == 0) files.push_back(file);
    }
    return files;
}

} // namespace

std::vector<Ref<Camera>> DeviceCamera::find() {
    std::vector<Ref<Camera>> cameras;
    for (const std::string& file : deviceFiles()) {
        const int descriptor = ::open(file.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
        if (descriptor < 0) continue;
        v4l2_capability device{};
        if (v4l2_ioctl(descriptor, VIDIOC_QUERYCAP, &device) == 0 &&
            device.device_caps & V4L2_CAP_VIDEO_CAPTURE)
            cameras.push_back(make<DeviceCamera>(file, reinterpret_cast<const char*>(device.card)));
        ::close(descriptor);
    }
    return cameras;
}

// One that is taken or pulled out brings no pictures: that is how its users notice.
void DeviceCamera::start() {
    descriptor_ = v4l2_open(file_.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);
    if (descriptor_ < 0) return trace("The camera " + file_ + " can't be opened: " + std::strerror(errno));
    v4l2_format format{};
    format.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
    format.fmt.pix.width = WIDTH;
    format.fmt.pix.height = HEIGHT;
    format.fmt.pix.pixelformat = V4L2_PIX_FMT_YUV420; // the library makes it of what the device has
    format.fmt.pix.field = V4L2_FIELD_ANY;
    v4l2_streamparm rate{};
    rate.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
    rate.parm.capture.timeperframe = {1, FPS};
    if (v4l2_ioctl(descriptor_, VIDIOC_S_FMT, &format) != 0 ||
        format.fmt.pix.pixelformat != V4L2_PIX_FMT_YUV420) {
        trace("The camera " + file_ + " gives no pictures: " + std::strerror(errno));
        return stop();
    }
    v4l2_ioctl(descriptor_, VIDIOC_S_PARM, &rate); // a wish
    width_ = static_cast<int>(format.fmt.pix.width);
    height_ = static_cast<int>(format.fmt.pix.height);
    read(); // the first one starts the device
}

void DeviceCamera::stop() {
    if (ready_) ready_->remove();
    ready_ = nullptr;
    if (descriptor_ >= 0) v4l2_close(std::exchange(descriptor_, -1));
}

void DeviceCamera::await() {
    if (!ready_) ready_ = Loop::current().watch(descriptor_, POLLIN, bind(this, &DeviceCamera::read));
}

void DeviceCamera::read() {
    Frame frame(width_, height_);
    const ssize_t count = v4l2_read(descriptor_, frame.planes.data(), frame.planes.size());
    if (count < 0 && errno != EAGAIN) {
        trace("The camera " + file_ + " has stopped: " + std::strerror(errno));
        return stop();
    }
    await();
    if (count == static_cast<ssize_t>(frame.planes.size())) show(std::move(frame));
}

Text DeviceCameraPermission::status() const {
    const std::vector<std::string> files = deviceFiles();
    const auto isOpen = [](const std::string& file) { return ::access(file.c_str(), R_OK | W_OK) == 0; };
    return files.empty() || std::ranges::any_of(files, isOpen) ? "granted" : "denied";
}

} // namespace poker
