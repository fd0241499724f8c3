#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "kernel/Promise.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/ILogger.h"

namespace poker::ads {
class IOfferWallAdsService;
class RewardedVideoAdsService;
} // namespace poker::ads
namespace poker::connection {
class BillingProvider;
}

namespace poker::player {
class ISignedInUser;
}

namespace poker::market {

class IInAppBillingManager;
class MarketProductModel;
class PurchaseVerification;
struct ZoPurchase;

// A purchase of the player's: paid in the store, credited by the server, and only then finished in the store.
// Whoever signs in meanwhile has no part in it.
class StartPurchaseTransactionCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Promise<> buy();
    Promise<> verify();
    Promise<> consume();
    void onComplete();
    void onFailed(const Ref<Error>& error);
    // Whoever has paid is offered no advertising any more.
    void endAdvertising();

    Inject<ILogger> logger;
    Inject<IInAppBillingManager> billing;
    Inject<connection::BillingProvider> provider;
    Inject<ads::RewardedVideoAdsService> video;
    Inject<ads::IOfferWallAdsService> offerWall;
    Inject<MarketProductModel> product;
    Inject<Deferred<Ref<MarketProductModel>>> sale;
    Inject<player::ISignedInUser> user;
    Inject<DirectCommandMap> commands;
    Text buyer_;
    Ref<ZoPurchase> purchase_;
    Ref<PurchaseVerification> verification_;
};

} // namespace poker::market
