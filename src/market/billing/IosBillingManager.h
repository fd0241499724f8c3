#pragma once

#include <deque>

#include "kernel/Subject.h"
#include "market/billing/AppStoreExtension.h"
#include "market/billing/BaseBillingManager.h"

namespace poker::market {

// The App Store. A purchase's product is the transaction that finishes it; its order is the receipt.
class IosBillingManager final : public BaseBillingManager {
public:
    Promise<> init() override;
    void dispose() override;
    Promise<> getProductsInfo(const MarketProducts::List& products, bool fromCache = true) override;
    // One at a time.
    Promise<Ref<ZoPurchase>> purchase(const Text& productId) override;
    // Rejected when there are none.
    Promise<Purchases> restorePurchases() override;
    Promise<Purchases> pendingPurchases() override;
    // One after another. What the store doesn't confirm in time fails.
    Promise<Ref<ZoPurchase>> consume(const Ref<ZoPurchase>& purchase) override;
    bool isSupported() const override { return AppStoreExtension::instance()->isSupported(); }

private:
    using News = AppStoreNews;
    using Purchase = Deferred<Ref<ZoPurchase>>;
    struct Consumption {
        Ref<ZoPurchase> purchase;
        Ref<Purchase> end;
    };

    void onProducts(const News& news, const AppStoreEvent& event);
    void price(const std::vector<AppStoreProduct>& known);
    void onPurchase(const News& news, const AppStoreEvent& event);
    void consumeNext();
    void onConsumed(const Ref<Error>& error);

    static inline Text currencyCode_; // of the store's prices

    Ref<Deferred<>> productsInfo_;
    MarketProducts::List products_;
    Ref<Purchase> purchase_;
    std::deque<Consumption> consumptions_; // the first one runs
    Ref<Registration> timeOut_;
    // What each of them waits for.
    Subject pricing_{this};
    Subject purchasing_{this};
    Subject consuming_{this};
};

} // namespace poker::market
