#include "market/window/MarketPageMediator.h"

#include "controls/View.h"
#include "foundation/device/GooglePlayServices.h"
#include "foundation/platform/SystemUtil.h"
#include "market/billing/IInAppBillingManager.h"
#include "market/billing/PlayMarketBillingError.h"
#include "popup/frame/BaseView.h"

namespace poker::market {

using foundation::GooglePlayServices;
using foundation::SystemUtil;

void MarketPageMediator::start() {
    page().hideEmptyContent();
    page().setShowLoadingBar(true);
    start_.renew();
    market->initMarket().then(start_.bind([this] {
        return_.renew();
        page().setShowLoadingBar(false);
        onStarted();
    }),
                              start_.bind([this](const Ref<Error>& error) { onFailed(error); }));
}

void MarketPageMediator::onFailed(const Ref<Error>& error) {
    page().setShowLoadingBar(false);
    const auto ofStore = error.as<PlayMarketBillingError>();
    page().showEmptyContent(phrase(ofStore                  ? explain(*ofStore)
                                   : billing->isSupported() ? "common.appMarket.initMarketError"
                                                            : "common.appMarket.noStore"));
    if (!ofStore) return;
    return_.renew();
    SystemUtil::addChangeActiveListener(return_.bind([this](bool isActive) {
        if (isActive && !market->isAvailable()) start();
    }));
}

const char* MarketPageMediator::explain(const PlayMarketBillingError& error) const {
    if (error.errorID() == PlayMarketBillingError::IS_NOT_SUPPORTED)
        return "common.appMarket.androidVersionNotSupported";
    if (error.errorID() != PlayMarketBillingResponseCodes::BILLING_UNAVAILABLE)
        return "common.appMarket.initMarketError";
    const int result = GooglePlayServices::instance()->isAvailable();
    logger->debug("GooglePlayServices result: {0}", result);
    return result == GooglePlayServices::SUCCESS ? "common.appMarket.noAccounts"
                                                 : "common.appMarket.playServicesAreNotAvailable";
}

} // namespace poker::market
