#pragma once

#include "foundation/device/IDeviceStatusManager.h"
#include "foundation/events/ApplicationEvent.h"
#include "kernel/EventDispatcher.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"

namespace poker::connection {

// Tells the program when the device's network comes and goes.
class DeviceStatusService : public Object {
public:
    bool isNetworkConnected() const { return manager->isNetworkConnected(); }

    void subscribeOnNetworkState() {
        logger->debug("subscribe onNetworkState");
        manager->networkInfoChanged.add(bind(this, &DeviceStatusService::onNetworkStateChange));
        manager->subscribeOnNetworkState();
    }
    void unSubscribeOnNetworkState() {
        logger->debug("unSubscribe onNetworkState");
        manager->networkInfoChanged.remove(bind(this, &DeviceStatusService::onNetworkStateChange));
        manager->unSubscribeOnNetworkState();
    }

private:
    void onNetworkStateChange(bool isConnected) {
        using foundation::ApplicationEvent;
        logger->warn("onNetworkStateChange, isConnected: {0}", isConnected);
        bus->raise(isConnected ? ApplicationEvent::NETWORK_CONNECTED
                               : ApplicationEvent::NETWORK_NOT_CONNECTED);
    }

    Inject<ILogger> logger;
    Inject<EventDispatcher> bus;
    Inject<foundation::IDeviceStatusManager> manager;
};

} // namespace poker::connection
