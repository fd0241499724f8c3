#include "market/billing/BaseBillingManager.h"

#include "foundation/logging/NullLogger.h"

namespace poker::market {

std::vector<Text> BaseBillingManager::getProductsIds(const MarketProducts::List& products) {
    std::vector<Text> ids;
    for (const Ref<MarketProductModel>& product : products)
        ids.push_back(product->offerId);
    return ids;
}

BaseBillingManager::BaseBillingManager() : logger_(foundation::NullLogger::instance()) {}

Ref<Error> BaseBillingManager::unconfirmed(const ZoPurchase& purchase) {
    return make<Error>("The store hasn't confirmed the end of " + purchase.productId);
}

void BaseBillingManager::setLogger(Ref<ILogger> logger) {
    logger_ = logger ? std::move(logger) : foundation::NullLogger::instance();
}

} // namespace poker::market
