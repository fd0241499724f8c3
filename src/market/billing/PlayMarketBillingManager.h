#pragma once

#include "kernel/Subject.h"
#include "market/billing/BaseBillingManager.h"
#include "market/billing/PlayMarketExtension.h"

namespace poker::market {

class GetProductsTask;

// Google Play.
class PlayMarketBillingManager final : public BaseBillingManager {
public:
    // The key is that of the store's signatures.
    explicit PlayMarketBillingManager(Text publicKey, bool rejectIfProductNotFound = false);

    // In the store's own currency.
    static std::string currencyFormatter(double price);
    static void setCurrencyCode(const Text& code);

    Promise<> init() override;
    void dispose() override;
    Promise<> getProductsInfo(const MarketProducts::List& products, bool fromCache = true) override;
    // One at a time. One whose payment the store has postponed makes room for the next.
    Promise<Ref<ZoPurchase>> purchase(const Text& productId) override;
    Promise<Purchases> restorePurchases() override;
    Promise<Purchases> pendingPurchases() override;
    // One at a time.
    Promise<Ref<ZoPurchase>> consume(const Ref<ZoPurchase>& purchase) override;
    bool isSupported() const override { return PlayMarketExtension::instance()->isSupported(); }

private:
    using News = PlayMarketNews;
    using Purchase = Deferred<Ref<ZoPurchase>>;

    void setUp();
    void onSetUp(const News& news, const PlayMarketEvent& event);
    void onPurchases(const News& news, const PlayMarketEvent& event);
    void onPurchaseFailed(const News& news, const PlayMarketEvent& event);
    void onRestored(const News& news, const PlayMarketEvent& event);
    void onRestoreEnd(const News& news, const PlayMarketEvent& event);
    void onConsumed(const News& news, const PlayMarketEvent& event);
    // What is paid is finished only once the server has credited it.
    void finishUnpaid(const PlayMarketPurchase& purchase);

    static inline Text currencyCode_;

    Text publicKey_;
    bool rejectIfProductNotFound_;
    Ref<GetProductsTask> products_;
    Ref<Purchase> purchase_;
    Text purchasedId_;
    bool isPostponed_ = false;
    Ref<Deferred<Purchases>> restore_;
    Purchases restored_;
    Ref<Purchase> consume_;
    Ref<ZoPurchase> consumed_;
    Ref<Registration> timeOut_; // of that
    // What each of them listens to.
    Subject settingUp_{this};
    Subject purchasing_{this};
    Subject restoring_{this};
    Subject consuming_{this};
};

} // namespace poker::market
