#pragma once

#include "kernel/Promise.h"
#include "market/MarketProductModel.h"
#include "market/billing/PlayMarketExtension.h"
#include "mvc/ILogger.h"

namespace poker::market {

// Writes Google Play's prices into products, once. Products that it doesn't know keep theirs, unless they are
// to be refused.
class GetProductsTask final : public Object {
public:
    explicit GetProductsTask(bool rejectIfProductNotFound, Ref<ILogger> logger = {});
    Promise<> execute(const MarketProducts::List& products);

private:
    void onLoaded(const PlayMarketNews& news, const PlayMarketEvent& event);
    void onFailed(const PlayMarketNews& news, const PlayMarketEvent& event);
    void onInvalid(const PlayMarketNews& news, const PlayMarketEvent& event);
    void price(const std::vector<PlayMarketProduct>& known);
    void reject(Text message);

    bool rejectIfProductNotFound_;
    Ref<ILogger> logger_;
    MarketProducts::List products_;
    Ref<Deferred<>> task_ = make<Deferred<>>();
};

} // namespace poker::market
