/*
 * Plays a store with timers instead of a platform extension. Each operation takes its Step, waits
 * that many seconds and then settles with a prepared value or a simulated error. init() and
 * product information keep their deferred for later calls, while the other operations make a new
 * one each time. A closed manager refuses init() and purchase() at once.
 */
#include "market/billing/MockBillingManager.h"

#include "foundation/format/CurrencyFormatter.h"
#include "foundation/time/TimeUtil.h"

namespace poker::market {

namespace {

constexpr const char* CLOSED = "There is no store on this device";

// Settles after the step's delay, with the value or the error.
template <class T, class... Value>
Ref<Deferred<T>> later(const MockBillingManager::Step& step, Ref<Error> error, Value... value) {
    // The delay, outcome and values are copied when the call is made, so changing a Step or a list
    // affects later calls only. With {3, false} the promise resolves after 3000 milliseconds.
    const auto deferred = make<Deferred<T>>();
    Loop::current().after(foundation::TimeUtil::getMillisecondsFromSeconds(step.delaySeconds),
                          unowned([deferred, isRejected = step.isRejected, error, value...] {
                              if (isRejected) return deferred->reject(error);
                              deferred->resolve(value...);
                          }));
    return deferred;
}

} // namespace

Promise<> MockBillingManager::init() {
    if (!isOpen_) return foundation::rejected(make<Error>(CLOSED));
    if (!init_ || init_->isRejected()) init_ = later<void>(INIT, make<Error>("Simulate error"));
    return init_->promise();
}

void MockBillingManager::dispose() {
    // The timers hold their own deferreds, so promises already handed out can still settle.
    init_ = nullptr;
    products_ = nullptr;
}

Promise<> MockBillingManager::getProductsInfo(const MarketProducts::List& products, bool fromCache) {
    // A request under way is shared; a completed one is repeated only without fromCache. Only the
    // formatter is set here, and the prices stay as they were.
    if (!products_ || (products_->isCompleted() && !fromCache)) {
        for (const Ref<MarketProductModel>& product : products) {
            product->currencyFormatter = currencyFormatter;
            if (!currencyFormatter) {
                product->currencyFormatter = [](double price) {
                    return foundation::CurrencyFormatter::format(price);
                };
            }
        }
        products_ = later<void>(GET_PRODUCTS, make<Error>("Simulate get products error"));
    }
    return products_->promise();
}

Promise<Ref<ZoPurchase>> MockBillingManager::purchase(const Text&) {
    if (!isOpen_) return foundation::rejected<Ref<ZoPurchase>>(make<PurchaseError>(CLOSED));
    // The record is blank and doesn't carry the requested product.
    return later<Ref<ZoPurchase>>(PURCHASE, make<PurchaseError>("Simulate purchase error"),
                                  make<ZoPurchase>())
        ->promise();
}
Promise<MockBillingManager::Purchases> MockBillingManager::restorePurchases() {
    return later<Purchases>(RESTORE, make<Error>("Simulate restore error"), restoredPurchases)->promise();
}
Promise<MockBillingManager::Purchases> MockBillingManager::pendingPurchases() {
    return later<Purchases>(PENDING, make<Error>("Simulate restore error"), purchasesPending)->promise();
}
Promise<Ref<ZoPurchase>> MockBillingManager::consume(const Ref<ZoPurchase>& purchase) {
    return later<Ref<ZoPurchase>>(CONSUME, make<Error>("Simulate consume error"), purchase)->promise();
}

} // namespace poker::market
