#include "market/billing/BillingFactory.h"

#include "foundation/device/AndroidExtension.h"
#include "foundation/files/Application.h"
#include "foundation/logging/ApplicationLogManager.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "market/billing/IosBillingManager.h"
#include "market/billing/MockBillingManager.h"
#include "market/billing/PlayMarketBillingManager.h"
#include "runtime/WebBrowser.h"

namespace poker::market {

using foundation::EnvironmentError;
using foundation::EnvironmentUtil;
using foundation::SystemUtil;

namespace {

Ref<IInAppBillingManager>& slot() {
    static Ref<IInAppBillingManager> manager;
    return manager;
}

Ref<IInAppBillingManager> makeManager(const foundation::ApplicationProperties& properties) {
    if (SystemUtil::isAndroid())
        return make<PlayMarketBillingManager>(properties.getProperty("googlePlayLicenseKey").text());
    if (SystemUtil::isIOS()) return make<IosBillingManager>();
    return make<MockBillingManager>(!EnvironmentUtil::isProductionEnvironment());
}

} // namespace

const Ref<IInAppBillingManager>& BillingFactory::getManager(
    const foundation::ApplicationProperties& properties) {
    Ref<IInAppBillingManager>& manager = slot();
    if (!manager) manager = makeManager(properties);
    manager->setLogger(foundation::ApplicationLogManager::getLogger("IInAppBillingManager"));
    return manager;
}

void BillingFactory::restart() {
    slot() = nullptr;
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
