#pragma once

#include "market/billing/BaseBillingManager.h"

namespace poker::market {

// The store where there is none: it takes its time, and sells everything for nothing. What it does can be
// set.
class MockBillingManager final : public BaseBillingManager {
public:
    struct Step {
        double delaySeconds;
        bool isRejected;
    };
    static inline Step INIT{1, false};
    static inline Step GET_PRODUCTS{1, false};
    static inline Step PURCHASE{3, false};
    static inline Step RESTORE{1, false};
    static inline Step PENDING{1, false};
    static inline Step CONSUME{3, false};
    static inline Purchases restoredPurchases;
    static inline Purchases purchasesPending;
    static inline bool IS_SUPPORTED = true;
    static inline MarketProductModel::PriceFormatter currencyFormatter; // none: the locale's

    // A closed one neither starts nor sells: nobody's real purchase may look as if it were paid.
    explicit MockBillingManager(bool isOpen = true) : isOpen_(isOpen) {}

    Promise<> init() override;
    void dispose() override;
    Promise<> getProductsInfo(const MarketProducts::List& products, bool fromCache = true) override;
    Promise<Ref<ZoPurchase>> purchase(const Text& productId) override;
    Promise<Purchases> restorePurchases() override;
    Promise<Purchases> pendingPurchases() override;
    Promise<Ref<ZoPurchase>> consume(const Ref<ZoPurchase>& purchase) override;
    bool isSupported() const override { return IS_SUPPORTED && isOpen_; }

private:
    bool isOpen_;
    Ref<Deferred<>> products_;
};

} // namespace poker::market
