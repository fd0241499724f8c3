#include "market/purchases/StartPurchaseTransactionCommand.h"

#include "ads/IOfferWallAdsService.h"
#include "ads/RewardedVideoAdsService.h"
#include "connection/providers/BillingProvider.h"
#include "foundation/logging/ApplicationLogManager.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/promises/LoadSequence.h"
#include "market/billing/TellPaymentCommand.h"
#include "market/purchases/PurchaseVerification.h"
#include "player/user/ISignedInUser.h"

namespace poker::market {

using foundation::SystemUtil;

void StartPurchaseTransactionCommand::execute() {
    logger->debug("purchase: {0}", product->offerId);
    buyer_ = user->globalUserId();
    registerCompleteCallback(bind(this, [this](bool isSuccessful) {
        purchase_ = nullptr;
        isSuccessful ? sale->resolve(product.ref()) : sale->reject(make<Error>("Purchase error"));
    }));
    make<foundation::LoadSequence>(this)
        ->add([this] { return buy(); })
        .add([this] { return verify(); })
        .add([this] { return consume(); })
        .run()
        .then(bind(this, &StartPurchaseTransactionCommand::onComplete),
              bind(this, &StartPurchaseTransactionCommand::onFailed));
    if (SystemUtil::isAppEmulator()) endAdvertising();
}

Promise<> StartPurchaseTransactionCommand::buy() {
    return billing->purchaseProduct(*product).then(bind(this, [this](const Ref<ZoPurchase>& purchase) {
        logger->debug("purchase details: {0}", purchase->productId);
        purchase_ = purchase;
    }));
}

Promise<> StartPurchaseTransactionCommand::verify() {
    if (!SystemUtil::isMobile()) {
        commands->run<TellPaymentCommand>(SimulatedSale{buyer_, product->offerId});
        return {};
    }
    logger->debug("purchase verify");
    verification_ = make<PurchaseVerification>(provider.ref());
    verification_->setLogger(foundation::ApplicationLogManager::getLogger<PurchaseVerification>());
    return verification_->verify(purchase_);
}

Promise<> StartPurchaseTransactionCommand::consume() {
    if (!SystemUtil::isMobile()) return {};
    logger->debug("purchase consume");
    return billing->consume(purchase_);
}

void StartPurchaseTransactionCommand::onComplete() {
    logger->debug("purchase complete: {0}", purchase_->productId);
    if (user->globalUserId() == buyer_) endAdvertising();
    dispatchComplete(true);
}

void StartPurchaseTransactionCommand::onFailed(const Ref<Error>& error) {
    const auto* refusal = dynamic_cast<const PurchaseError*>(error.get());
    if (refusal && refusal->isCanceled()) {
        logger->warn("purchase canceled");
    } else {
        logger->error("purchase error: {0}", error->text());
    }
    dispatchComplete(false);
}

void StartPurchaseTransactionCommand::endAdvertising() {
    if (video->isSupported()) video->setAvailable(false);
    offerWall->setAvailable(false);
}

} // namespace poker::market
