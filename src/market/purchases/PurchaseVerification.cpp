#include "market/purchases/PurchaseVerification.h"

#include "connection/messaging/Builders.h"
#include "connection/providers/BillingProvider.h"
#include "foundation/files/Application.h"
#include "foundation/logging/NullLogger.h"
#include "foundation/platform/SystemUtil.h"

namespace poker::market {

using foundation::SystemUtil;

PurchaseVerification::PurchaseVerification(Ref<connection::BillingProvider> provider)
    : provider_(std::move(provider)), logger_(foundation::NullLogger::instance()) {}

void PurchaseVerification::setLogger(Ref<ILogger> logger) {
    logger_ = logger ? std::move(logger) : foundation::NullLogger::instance();
}

Promise<> PurchaseVerification::verify(const Ref<ZoPurchase>& purchase) {
    purchase_ = purchase;
    verification_ = make<Deferred<>>();
    if (!SystemUtil::isMobile())
        return foundation::rejected(
            make<foundation::EnvironmentError>("No store here has purchases to verify"));
    auto request = SystemUtil::isIOS() ? provider_->verifyIosPayment(purchase->orderId)
                                       : provider_->verifyGooglePayment(
                                             foundation::Application::applicationIDWithRuntimePrefix(),
                                             purchase->productId, purchase->purchaseToken, purchase->orderId);
    request
        .addResponder<Json>({bind(this, &PurchaseVerification::onAnswer),
                             bind(this, &PurchaseVerification::onError),
                             bind(this, &PurchaseVerification::onTimeOut)})
        .execute();
    return verification_->promise();
}

void PurchaseVerification::onAnswer(const Json* answer) {
    if (!answer || !answer->isObject()) return verification_->reject(make<Error>("Data is invalid"));
    logger_->debug("data: {0}", *answer);
    const Json& code = (*answer)["error_code"];
    if (code.isNone()) return verification_->resolve();
    logger_->error("result error: {0}, transactionPurchase: {1}", code.text(), purchase_->productId);
    if (code.text() == ALREADY_CHARGED_BUT_NOT_CONSUMED_ERROR) return verification_->resolve();
    verification_->reject(make<Error>("Verify purchase error"));
}

void PurchaseVerification::onError(const connection::OperationError& error) {
    logger_->error("error {0}, transactionPurchase: {1}", error.text(), purchase_->productId);
    verification_->reject(make<Error>("Verify purchase error"));
}

void PurchaseVerification::onTimeOut() {
    logger_->error("time out, transactionPurchase: {0}", purchase_->productId);
    verification_->reject(make<Error>("Verify purchase time out"));
}

} // namespace poker::market
