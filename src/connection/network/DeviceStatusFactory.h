#pragma once

#include "foundation/device/IDeviceStatusManager.h"

namespace poker::connection {

// In a browser, and for a server on this machine: there is always a network.
class WebDeviceManager final : public Object, public foundation::IDeviceStatusManager {
public:
    bool isNetworkConnected() const override { return true; }
    void subscribeOnNetworkState() override {}
    void unSubscribeOnNetworkState() override {}
    bool isMusicActive() const override { return false; }
};

// Desktops and phones: follows the device's network.
class NativeDeviceStatusManager final : public Object, public foundation::IDeviceStatusManager {
public:
    bool isNetworkConnected() const override;
    void subscribeOnNetworkState() override;
    void unSubscribeOnNetworkState() override;
    bool isMusicActive() const override;

private:
    void onChange();
};

struct DeviceStatusFactory {
    // The one manager of the run.
    static const Ref<foundation::IDeviceStatusManager>& getManager();
    // Instead of the platform's; none gives that back.
    static void setManager(Ref<foundation::IDeviceStatusManager> manager);
};

} // namespace poker::connection
