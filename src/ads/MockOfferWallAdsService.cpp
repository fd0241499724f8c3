#include "ads/IOfferWallAdsService.h"
#include "controls/View.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "popup/IPromptManager.h"

namespace poker::ads {

MockOfferWallAdsService::MockOfferWallAdsService() {
    setAvailable(!foundation::EnvironmentUtil::isProductionEnvironment());
}

Promise<> MockOfferWallAdsService::init(const Ref<market::OfferWallProduct>& product) {
    product_ = product;
    return foundation::fulfilled();
}

void MockOfferWallAdsService::dispose() {
    availableChangeSignal().removeAll();
    product_ = nullptr;
}

Promise<> MockOfferWallAdsService::showOfferWall(const Text&) {
    prompts->showPrompt(phrase("view.offerWall.empty"), popup::PromptIcon::INFO);
    return foundation::fulfilled();
}

} // namespace poker::ads
