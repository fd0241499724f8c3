/*
 * Sells through the Google Play extension, turning its events into promises. Setup, purchase,
 * restore and consumption each have a deferred and a Subject for their listeners, which is renewed
 * when a request starts or its answer ends it. Purchase and restore listen to the same update
 * event, so purchases are filtered by the product being bought, while a restore gathers what is
 * paid until its end event. Prices are left to a GetProductsTask, which sets the currency code
 * here. A paid purchase is finished only in consume().
 */
#include "market/billing/PlayMarketBillingManager.h"

#include "foundation/format/CurrencyFormatter.h"
#include "foundation/text/StringUtil.h"
#include "market/billing/GetProductsTask.h"
#include "market/billing/PlayMarketBillingError.h"

namespace poker::market {

using foundation::StringUtil;
using Codes = PlayMarketBillingResponseCodes;
using State = PlayMarketPurchase::State;

namespace {

PlayMarketExtension& store() {
    return *PlayMarketExtension::instance();
}

// The receipt field stays unset here; the store's receipt goes into orderId.
Ref<ZoPurchase> recordOf(const PlayMarketPurchase& bought) {
    const auto purchase = make<ZoPurchase>();
    purchase->productId = bought.productId;
    purchase->purchaseToken = bought.transactionId;
    purchase->orderId = bought.transactionReceipt;
    return purchase;
}
// The store is told of it when it is consumed.
Ref<ZoPurchase> recordWithStorePurchase(const Ref<PlayMarketPurchase>& bought) {
    const Ref<ZoPurchase> purchase = recordOf(*bought);
    purchase->storePurchase = bought;
    return purchase;
}

Ref<Error> errorOf(const PlayMarketNews& news) {
    return make<PlayMarketBillingError>(news.message + " " + news.errorCode);
}

// The store gives its code as text, so the number is compared in decimal: 7 matches "7".
bool isCode(const PlayMarketNews& news, int code) {
    return news.errorCode == std::to_string(code);
}

} // namespace

PlayMarketBillingManager::PlayMarketBillingManager(Text publicKey, bool rejectIfProductNotFound)
    : publicKey_(std::move(publicKey)), rejectIfProductNotFound_(rejectIfProductNotFound) {}

// Products point to this function, and it reads the code at each call, so a new currency code also
// applies to products priced earlier.
std::string PlayMarketBillingManager::currencyFormatter(double price) {
    return foundation::CurrencyFormatter::formatCurrencyISOCode(price, currencyCode_);
}
void PlayMarketBillingManager::setCurrencyCode(const Text& code) {
    currencyCode_ = StringUtil::trim(code);
}

Promise<> PlayMarketBillingManager::init() {
    if (init_ && !init_->isRejected()) return init_->promise();
    init_ = make<Deferred<>>();
    // A blank key fails before the store is touched. A later init() tries again, since a rejected
    // deferred isn't reused.
    if (StringUtil::trim(publicKey_).empty()) {
        init_->reject(make<Error>("GooglePlayLicenseKey is not valid: " + publicKey_));
        return init_->promise();
    }
    // Whatever setUp() throws becomes a rejection, so callers need to watch only the promise.
    try {
        setUp();
    } catch (...) {
        const Ref<Error> error = currentError();
        logger_->error("Billing setup error: {0}", error->text());
        init_->reject(error);
    }
    return init_->promise();
}

void PlayMarketBillingManager::setUp() {
    // The store is initialized before it is asked whether it is supported.
    store().initialize();
    if (!store().isSupported()) {
        logger_->error("Billing is not supported");
        return init_->reject(
            make<PlayMarketBillingError>("Billing not supported", PlayMarketBillingError::IS_NOT_SUPPORTED));
    }
    logger_->debug("setup service");
    settingUp_.renew();
    settingUp_.listen(store(), PlayMarketEvent::SETUP_SUCCEEDED, &PlayMarketBillingManager::onSetUp);
    settingUp_.listen(store(), PlayMarketEvent::SETUP_FAILED, &PlayMarketBillingManager::onSetUp);
    store().cleanUp();
    // True means that the request is under way and onSetUp settles the promise. False is taken as
    // the end, and the promise is rejected here.
    if (store().setUp(publicKey_)) return;
    logger_->debug("Setup market fail");
    init_->reject(make<PlayMarketBillingError>("Setup market fail", Codes::BILLING_UNAVAILABLE));
}

void PlayMarketBillingManager::onSetUp(const News& news, const PlayMarketEvent& event) {
    logger_->debug("setupHandler, event: {0}", event.toString());
    settingUp_.renew();
    if (event.eventType() == PlayMarketEvent::SETUP_SUCCEEDED) return init_->resolve();
    // The code comes as text and becomes the number that the error carries as its id.
    init_->reject(make<PlayMarketBillingError>("Handle setup market fail: " + news.message,
                                               toInt32(Json(news.errorCode).number())));
}

// Nothing that ends here is lost: a restore completes what is paid.
void PlayMarketBillingManager::dispose() {
    for (Subject* subject : {&settingUp_, &purchasing_, &restoring_, &consuming_})
        subject->renew();
    // An exception from the store must not stop the rejections below, or callers would wait for
    // promises that nothing settles.
    try {
        store().dispose();
    } catch (...) {
        logger_->warn("The store can't be left: {0}", currentError()->text());
    }
    const auto end = make<Error>("The market has ended");
    // Each member is emptied before its deferred is rejected, so a handler that calls back in
    // starts from a clean state.
    foundation::DeferredUtil::reject(std::exchange(init_, nullptr), end);
    foundation::DeferredUtil::reject(std::exchange(purchase_, nullptr), end);
    foundation::DeferredUtil::reject(std::exchange(restore_, nullptr), end);
    foundation::DeferredUtil::reject(std::exchange(consume_, nullptr), end);
    products_ = nullptr;
    restored_.clear();
    currencyCode_ = {};
}

Promise<> PlayMarketBillingManager::getProductsInfo(const MarketProducts::List& products, bool) {
    // The cache flag is ignored: each call asks the store anew, with a new task because a task
    // settles only once.
    products_ = make<GetProductsTask>(rejectIfProductNotFound_, logger_);
    return products_->execute(products);
}

Promise<Ref<ZoPurchase>> PlayMarketBillingManager::purchase(const Text& productId) {
    // A second purchase is refused while one runs, unless the first is postponed. Say a is
    // deferred and b is then bought: a's promise is rejected, b takes its place, and a later
    // update about a is skipped because purchasedId_ is now b.
    if (purchase_ && !purchase_->isCompleted()) {
        if (!isPostponed_) {
            logger_->error("Too many purchases requests");
            return foundation::rejected<Ref<ZoPurchase>>(make<Error>("Too many purchases requests"));
        }
        purchase_->reject(make<PurchaseError>("The payment is postponed: " + purchasedId_));
    }
    const auto purchase = purchase_ = make<Purchase>();
    // Set before the store is called, as the handlers compare events with this id and may run
    // during makePurchase.
    purchasedId_ = productId;
    isPostponed_ = false;
    purchasing_.renew();
    purchasing_.listen(store(), PlayMarketEvent::PURCHASES_UPDATED, &PlayMarketBillingManager::onPurchases);
    purchasing_.listen(store(), PlayMarketEvent::PURCHASE_FAILED,
                       &PlayMarketBillingManager::onPurchaseFailed);
    const bool isStarted = store().makePurchase(productId);
    logger_->debug("makePurchase, productId: {0}, success: {1}", productId, isStarted);
    // A purchase that didn't start is given up here, and the listeners are dropped so that no
    // stray event settles it.
    if (!isStarted) {
        purchasing_.renew();
        purchase->reject(make<PlayMarketBillingError>("Make purchase is unsuccessful: " + productId));
    }
    return purchase->promise();
}

// A paid purchase is left open on purpose: consume() finishes it, once the game server has
// verified it.
void PlayMarketBillingManager::finishUnpaid(const PlayMarketPurchase& purchase) {
    if (!purchase.isPaid()) store().finishPurchase(purchase);
}

// The store tells of other products, too: those that are restored, or paid late.
void PlayMarketBillingManager::onPurchases(const News& news, const PlayMarketEvent& event) {
    logger_->debug("purchasesUpdatedHandler, event: {0}", event.toString());
    // Held locally, because a handler of postponed may start another purchase or dispose of the
    // manager, and either replaces purchase_.
    const Ref<Purchase> purchase = purchase_;
    for (const Ref<PlayMarketPurchase>& bought : news.purchases) {
        if (bought->productId != purchasedId_) continue;
        switch (bought->state) {
            case State::PURCHASING: break;
            // The promise stays open and the listeners stay on, so a payment that arrives later
            // still resolves it, unless another purchase has taken its place.
            case State::DEFERRED:
                isPostponed_ = true;
                postponed.dispatch();
                break;
            case State::PURCHASED:
                purchasing_.renew();
                purchase->resolve(recordWithStorePurchase(bought));
                break;
            // Any other state ends the purchase as a failure. The error has id 0, so it doesn't
            // count as cancelled.
            default:
                purchasing_.renew();
                finishUnpaid(*bought);
                purchase->reject(make<PurchaseError>(news.message));
        }
    }
}

// A failure that lists purchases concerns this one only if its product is among them. A failure
// with an empty list names nobody and is taken as this purchase's own.
void PlayMarketBillingManager::onPurchaseFailed(const News& news, const PlayMarketEvent& event) {
    logger_->debug("purchaseFailedHandler, event: {0}", event.toString());
    Ref<PlayMarketPurchase> own;
    for (const Ref<PlayMarketPurchase>& failed : news.purchases) {
        if (!own && failed->productId == purchasedId_) own = failed;
    }
    if (!own && !news.purchases.empty()) return; // another product's
    purchasing_.renew();
    // Either code makes isCanceled() true for the caller, and the purchase is not finished here.
    if (isCode(news, Codes::USER_CANCELED) || news.errorCode == "-1005")
        return purchase_->reject(make<PurchaseError>(news.message, PurchaseError::CANCEL));
    // An item that is already owned is not finished here: with code 7 the purchase is only
    // rejected.
    if (own && !isCode(news, Codes::ITEM_ALREADY_OWNED)) finishUnpaid(*own);
    purchase_->reject(make<PurchaseError>(news.message + " " + news.errorCode));
}

Promise<PlayMarketBillingManager::Purchases> PlayMarketBillingManager::restorePurchases() {
    // A restore under way is shared rather than refused; after it has completed, the next call
    // asks the store again.
    if (restore_ && !restore_->isCompleted()) return restore_->promise();
    const auto restore = restore_ = make<Deferred<Purchases>>();
    restored_.clear();
    restoring_.renew();
    restoring_.listen(store(), PlayMarketEvent::PURCHASES_UPDATED, &PlayMarketBillingManager::onRestored);
    restoring_.listen(store(), PlayMarketEvent::RESTORE_SUCCEEDED, &PlayMarketBillingManager::onRestoreEnd);
    restoring_.listen(store(), PlayMarketEvent::RESTORE_FAILED, &PlayMarketBillingManager::onRestoreEnd);
    store().restorePurchases();
    return restore->promise();
}

// Updates may come more than once before the end event, so the paid purchases add up in restored_.
// These records have no storePurchase, so consume() skips finishPurchase for them.
void PlayMarketBillingManager::onRestored(const News& news, const PlayMarketEvent& event) {
    logger_->debug("restorePurchasesUpdatedHandler, event: {0}", event.toString());
    if (news.purchases.empty()) return logger_->warn("restorePurchasesUpdatedHandler, list is empty");
    for (const Ref<PlayMarketPurchase>& bought : news.purchases) {
        if (bought->isPaid()) restored_.push_back(recordOf(*bought));
    }
}

void PlayMarketBillingManager::onRestoreEnd(const News& news, const PlayMarketEvent& event) {
    restoring_.renew();
    logger_->debug("restorePurchasesHandler, event: {0}", event.toString());
    // Emptied before the promise settles, so the next restore starts with nothing, and a failed
    // one drops what it had gathered.
    const Purchases purchases = std::exchange(restored_, {});
    if (event.eventType() == PlayMarketEvent::RESTORE_FAILED) return restore_->reject(errorOf(news));
    restore_->resolve(purchases);
}

Promise<PlayMarketBillingManager::Purchases> PlayMarketBillingManager::pendingPurchases() {
    Purchases purchases;
    // Unlike restored purchases, these keep the store's own object and so can be finished in
    // consume(). The receipt is filled in as well as the orderId.
    for (const Ref<PlayMarketPurchase>& pending : store().pendingPurchases()) {
        purchases.push_back(recordWithStorePurchase(pending));
        purchases.back()->receipt = pending->transactionReceipt;
    }
    logger_->debug("pendingPurchases, purchases: {0}", static_cast<double>(purchases.size()));
    return foundation::fulfilled<Purchases>(purchases);
}

Promise<Ref<ZoPurchase>> PlayMarketBillingManager::consume(const Ref<ZoPurchase>& purchase) {
    // Refused rather than queued as in the App Store's manager, because consume_ and consumed_
    // hold a single request.
    if (consume_ && !consume_->isCompleted())
        return foundation::rejected<Ref<ZoPurchase>>(make<Error>("Too many consume requests"));
    const auto consume = consume_ = make<Purchase>();
    consumed_ = purchase;
    logger_->debug("consume, productId: {0}", purchase->productId);
    consuming_.renew();
    consuming_.listen(store(), PlayMarketEvent::CONSUME_SUCCEEDED, &PlayMarketBillingManager::onConsumed);
    consuming_.listen(store(), PlayMarketEvent::CONSUME_FAILED, &PlayMarketBillingManager::onConsumed);
    // Bound to consuming_, so the renewal in onConsumed or dispose() also ends the time-out.
    timeOut_ = Loop::current().after(CONFIRMATION_MILLISECONDS, consuming_.bind([this, purchase] {
        consume_->reject(unconfirmed(*purchase));
        consuming_.renew();
    }));
    // The purchase is finished before it is consumed; a record without the store's object goes
    // straight to consumption.
    if (const auto bought = purchase->storePurchase.object<PlayMarketPurchase>())
        store().finishPurchase(*bought);
    store().consumePurchase(purchase->productId);
    return consume->promise();
}

void PlayMarketBillingManager::onConsumed(const News& news, const PlayMarketEvent& event) {
    consuming_.renew();
    logger_->debug("consumeHandler, event: {0}", event.toString());
    // Taken out before the promise settles, so a handler may call consume() again without its new
    // purchase being lost.
    const Ref<ZoPurchase> consumed = std::exchange(consumed_, nullptr);
    if (event.eventType() == PlayMarketEvent::CONSUME_FAILED) return consume_->reject(errorOf(news));
    consume_->resolve(consumed);
}

} // namespace poker::market
