#include "ads/IOfferWallAdsService.h"

namespace poker::ads {

MockOfferWallAdsService::MockOfferWallAdsService() {
    setAvailable(false);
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
    return foundation::fulfilled();
}

} // namespace poker::ads
