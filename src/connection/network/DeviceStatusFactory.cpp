#include "connection/network/DeviceStatusFactory.h"

#include "foundation/device/AndroidExtension.h"
#include "foundation/platform/SystemUtil.h"
#include "runtime/NetworkInformation.h"

namespace poker::connection {

bool NativeDeviceStatusManager::isNetworkConnected() const {
    return NetworkInformation::current()->isConnected();
}

void NativeDeviceStatusManager::subscribeOnNetworkState() {
    NetworkInformation::current()->changed.add(bind(this, &NativeDeviceStatusManager::onChange));
    NetworkInformation::current()->startWatching();
}

void NativeDeviceStatusManager::unSubscribeOnNetworkState() {
    NetworkInformation::current()->stopWatching();
    NetworkInformation::current()->changed.remove(bind(this, &NativeDeviceStatusManager::onChange));
}

void NativeDeviceStatusManager::onChange() {
    networkInfoChanged.dispatch(isNetworkConnected());
}

bool NativeDeviceStatusManager::isMusicActive() const {
    return foundation::SystemUtil::isAndroid() && foundation::AndroidExtension::isMusicActive();
}

namespace {
Ref<foundation::IDeviceStatusManager>& manager() {
    static Ref<foundation::IDeviceStatusManager> instance;
    return instance;
}
} // namespace

const Ref<foundation::IDeviceStatusManager>& DeviceStatusFactory::getManager() {
    if (!manager()) {
        if (foundation::SystemUtil::isAppRuntime()) {
            setManager(make<NativeDeviceStatusManager>());
        } else {
            setManager(make<WebDeviceManager>());
        }
    }
    return manager();
}

void DeviceStatusFactory::setManager(Ref<foundation::IDeviceStatusManager> replacement) {
    manager() = std::move(replacement);
}

} // namespace poker::connection
