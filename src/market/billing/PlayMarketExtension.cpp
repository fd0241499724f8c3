#include "market/billing/PlayMarketExtension.h"

namespace poker::market {

std::string PlayMarketEvent::toString() const {
    const auto& news = data.get<PlayMarketNews>();
    std::string names;
    const auto add = [&names](const Text& id) { names += (names.empty() ? "" : ", ") + id; };
    for (const PlayMarketProduct& product : news.products)
        add(product.id);
    for (const Ref<PlayMarketPurchase>& purchase : news.purchases)
        add(purchase->productId);
    return "type: " + std::string(type()) + ", message: " + news.message + ", errorCode: " + news.errorCode +
           ", data: " + names;
}

} // namespace poker::market
