#include "market/purchases/RestoreTransaction.h"

#include "connection/providers/BillingProvider.h"
#include "foundation/logging/ApplicationLogManager.h"
#include "foundation/promises/LoadSequence.h"
#include "market/MarketService.h"
#include "market/billing/TellPaymentCommand.h"
#include "market/purchases/PurchaseVerification.h"

namespace poker::market {

void RestoreTransactionCommandSequence::prepare() {
    setAtomic(false);
    add<StartRestoreTransactionCommand>();
    add<StartPendingTransactionCommand>();
    add<TellPaymentCommand>();
}

void RestoreTransactionCommandSequence::execute() {
    logger->debug("execute");
    registerCompleteCallback(
        bind(this, [this](bool isSuccessful) { logger->debug("complete, success: {0}", isSuccessful); }));
}

void DeliverPurchasesCommand::execute() {
    logger->debug("execute");
    ask(*market).then(bind(this, &DeliverPurchasesCommand::onPurchases),
                      bind(this, [this](const Ref<Error>& error) {
                          logger->error("{0} purchase error: {1}", kind(), error->text());
                          dispatchComplete(false);
                      }));
}

void DeliverPurchasesCommand::onPurchases(const Purchases& purchases) {
    if (purchases.empty()) {
        logger->debug("{0} purchases not found", kind());
    } else {
        commands->run<RestorePurchasesCommand>(PurchasesToDeliver{purchases});
    }
    dispatchComplete(true);
}

Promise<DeliverPurchasesCommand::Purchases> StartRestoreTransactionCommand::ask(MarketService& market) {
    return market.restore();
}
Promise<DeliverPurchasesCommand::Purchases> StartPendingTransactionCommand::ask(MarketService& market) {
    return market.pending();
}

void RestorePurchasesCommand::prepare() {
    setAtomic(false);
    for (const Ref<ZoPurchase>& purchase : refused->last(purchases->list))
        add<ConsumeRestoredPurchaseCommand>().withPayloads(purchase);
}

void RestorePurchasesCommand::execute() {
    logger->debug("execute, count: {0}", static_cast<double>(commandsCount()));
    registerCompleteCallback(
        bind(this, [this](bool isSuccessful) { logger->debug("complete, success: {0}", isSuccessful); }));
}

void ConsumeRestoredPurchaseCommand::execute() {
    logger->debug("execute, {0}", purchase->productId);
    verification_ = make<PurchaseVerification>(provider.ref());
    verification_->setLogger(foundation::ApplicationLogManager::getLogger<PurchaseVerification>());
    make<foundation::LoadSequence>(this)
        ->add([this] { return verification_->verify(purchase); })
        .add([this] {
            logger->debug("consume, {0}", purchase->productId);
            return Promise<>(billing->consume(purchase));
        })
        .run()
        .then(bind(this,
                   [this] {
                       logger->debug("complete, {0}", purchase->productId);
                       refused->forget(purchase->productId);
                       dispatchComplete(true);
                   }),
              bind(this, [this](const Ref<Error>& error) {
                  logger->error("error, {0}, error: {1}", purchase->productId, error->text());
                  refused->remember(purchase->productId);
                  dispatchComplete(false);
              }));
}

} // namespace poker::market
