#pragma once

#include "kernel/Signal.h"

namespace poker::foundation {

// What the device tells of its state.
class IDeviceStatusManager {
public:
    virtual ~IDeviceStatusManager() = default;
    virtual bool isNetworkConnected() const = 0;
    // Whether the device has a network now; reported while it is subscribed to, also when nothing has
    // changed.
    Signal<bool> networkInfoChanged;
    virtual void subscribeOnNetworkState() = 0;
    virtual void unSubscribeOnNetworkState() = 0;
    // Whether another application plays audio.
    virtual bool isMusicActive() const = 0;
};

} // namespace poker::foundation
