#pragma once

#include "connection/messaging/Responder.h"
#include "kernel/Promise.h"
#include "market/billing/IInAppBillingManager.h"

namespace poker::connection {
class BillingProvider;
}

namespace poker::market {

// Asks the game server whether a purchase is paid. It credits what it accepts.
class PurchaseVerification final : public Object {
public:
    // The server has credited this purchase before: the store alone doesn't know it yet.
    static constexpr const char* ALREADY_CHARGED_BUT_NOT_CONSUMED_ERROR = "PAYMENT_ERROR";

    explicit PurchaseVerification(Ref<connection::BillingProvider> provider);
    Promise<> verify(const Ref<ZoPurchase>& purchase);
    bool isVerificationStatusOk() const { return verification_ && verification_->isResolved(); }
    // None: nothing is written.
    void setLogger(Ref<ILogger> logger);

private:
    void onAnswer(const Json* answer);
    void onError(const connection::OperationError& error);
    void onTimeOut();

    Ref<connection::BillingProvider> provider_;
    Ref<ILogger> logger_;
    Ref<ZoPurchase> purchase_;
    Ref<Deferred<>> verification_;
};

} // namespace poker::market
