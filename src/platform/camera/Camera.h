#pragma once

#include <memory>
#include <vector>

#include "kernel/Signal.h"
#include "kernel/Text.h"
#include "runtime/Permission.h"

namespace poker {

// A picture as cameras and codecs have it: the brightness of each pixel, then two colours of each four.
struct Frame {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> planes;

    Frame() = default;
    Frame(int w, int h);
    std::size_t size() const { return static_cast<std::size_t>(width) * static_cast<std::size_t>(height); }
};
// Whoever works on it beside the loop shares it.
using SharedFrame = std::shared_ptr<const Frame>;

// One of the device's cameras. It films only while somebody keeps what film() returns.
class Camera : public Object {
public:
    static constexpr int WIDTH = 320;
    static constexpr int HEIGHT = 240;
    static constexpr int FPS = 15;
    static constexpr int BANDWIDTH = 250'000; // bits a second
    static constexpr int KEY_FRAME_INTERVAL = 15;

    // The device is asked until it has one; later ones aren't seen. Set the list to imitate a device.
    static std::vector<Ref<Camera>>& all();
    // Whether the player allows it. Replace it to imitate a device that asks.
    static Ref<Permission>& permission();

    virtual Text name() const = 0;
    virtual Text position() const { return "unknown"; } // or "front", "back"
    virtual bool muted() const { return false; }
    // -1 while no pictures come.
    double activityLevel() const;

    Signal<const SharedFrame&> filmed;
    Signal<const Text&> status; // "Camera.Muted", "Camera.Unmuted"

    Ref<Object> film();
    bool isFilming() const { return users_ > 0; }

protected:
    virtual void start() = 0;
    virtual void stop() = 0;
    void take(const SharedFrame& frame);

private:
    struct Use;
    int users_ = 0;
    double lastFrame_ = -1; // when it came
};

} // namespace poker
