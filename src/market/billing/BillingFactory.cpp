#include "market/billing/BillingFactory.h"

#include "foundation/device/AndroidExtension.h"
#include "foundation/files/Application.h"
#include "foundation/logging/ApplicationLogManager.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "market/billing/MockBillingManager.h"
#include "runtime/WebBrowser.h"

namespace poker::market {

using foundation::EnvironmentError;
using foundation::SystemUtil;

const Ref<IInAppBillingManager>& BillingFactory::getManager() {
    static const Ref<IInAppBillingManager> manager = [] {
        if (SystemUtil::isMobile()) throw EnvironmentError("The store of this device is not supported");
        return Ref<IInAppBillingManager>(make<MockBillingManager>());
    }();
    manager->setLogger(foundation::ApplicationLogManager::getLogger("IInAppBillingManager"));
    return manager;
}

void MobileHelper::visitMarket(const foundation::ApplicationProperties& properties) {
    if (!SystemUtil::isAppRuntime()) throw EnvironmentError(EnvironmentError::ONLY_APP_RUNTIME);
    if (SystemUtil::isAndroid())
        return foundation::AndroidExtension::openMarket(
            "market://details?id=" + foundation::Application::applicationIDWithRuntimePrefix());
    WebBrowser::open(
        properties.getProperty(SystemUtil::isIOS() ? "appleAppStoreLink" : "googlePlayLink").text());
}

} // namespace poker::market
