#pragma once

namespace poker::connection {

// What the device tells of its state.
class IDeviceStatusManager {
public:
    virtual ~IDeviceStatusManager() = default;
    // Whether another application plays audio.
    virtual bool isMusicActive() const = 0;
};

} // namespace poker::connection
