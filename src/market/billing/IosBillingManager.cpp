/*
 * Sells through the App Store extension, turning its events into promises. Prices, purchase and
 * consumption each have a deferred to settle and a Subject that holds their listeners; renewing
 * the Subject drops the old listeners before new ones are added or a result is given. A purchase
 * runs alone, while consumptions queue and run one by one. A bought transaction becomes a record
 * that consume() later uses to finish it. dispose() stops the listeners first and then rejects
 * what is still open.
 */
#include "market/billing/IosBillingManager.h"

#include <algorithm>

#include "foundation/format/CurrencyFormatter.h"
#include "foundation/text/StringUtil.h"

namespace poker::market {

namespace {

AppStoreExtension& store() {
    return *AppStoreExtension::instance();
}

// The transaction's identifier is stored as the product, because consume() passes productId to
// finishTransaction.
Ref<ZoPurchase> recordOf(const AppStoreTransaction& transaction) {
    const auto purchase = make<ZoPurchase>();
    purchase->productId = transaction.identifier;
    purchase->orderId = transaction.receipt;
    purchase->receipt = purchase->purchaseToken = purchase->userId = "";
    return purchase;
}

} // namespace

Promise<> IosBillingManager::init() {
    // A running or successful start is shared; only a rejected one is made anew.
    if (init_ && !init_->isRejected()) return init_->promise();
    init_ = make<Deferred<>>();
    if (isSupported()) {
        init_->resolve();
    } else {
        init_->reject(make<Error>("The product store is not supported on this platform"));
    }
    return init_->promise();
}

// Nothing that ends here is lost: a restore completes what is paid.
void IosBillingManager::dispose() {
    // Listeners go first, so that no late event or time-out reaches a deferred that is given up
    // below.
    for (Subject* subject : {&pricing_, &purchasing_, &consuming_})
        subject->renew();
    const auto end = make<Error>("The market has ended");
    // A purchase that has ended has already switched this off in onPurchase.
    if (purchase_ && !purchase_->isCompleted()) store().setRunsInBackground(false);
    // Each member is emptied before its deferred is rejected, so a handler that calls back in
    // finds no old request.
    foundation::DeferredUtil::reject(std::exchange(init_, nullptr), end);
    foundation::DeferredUtil::reject(std::exchange(productsInfo_, nullptr), end);
    foundation::DeferredUtil::reject(std::exchange(purchase_, nullptr), end);
    for (const Consumption& consumption : std::exchange(consumptions_, {}))
        consumption.end->reject(end);
    products_.clear();
}

Promise<> IosBillingManager::getProductsInfo(const MarketProducts::List& products, bool fromCache) {
    // A running request is shared even without fromCache; a new one starts only when the last has
    // completed and the cache is refused.
    if (productsInfo_ && (!productsInfo_->isCompleted() || fromCache)) return productsInfo_->promise();
    const auto info = productsInfo_ = make<Deferred<>>();
    products_ = products;
    for (const Ref<MarketProductModel>& product : products_) {
        // The currency code is read when a price is formatted, not now, so the formatter can be
        // set before the store has answered.
        product->currencyFormatter = [](double price) {
            return foundation::CurrencyFormatter::formatCurrencyISOCode(price, currencyCode_);
        };
    }
    pricing_.renew();
    pricing_.listen(store(), AppStoreEvent::PRODUCTS_SUCCEEDED, &IosBillingManager::onProducts);
    pricing_.listen(store(), AppStoreEvent::PRODUCTS_FAILED, &IosBillingManager::onProducts);
    store().requestProducts(getProductsIds(products_));
    return info->promise();
}

void IosBillingManager::onProducts(const News& news, const AppStoreEvent& event) {
    pricing_.renew();
    if (event.eventType() == AppStoreEvent::PRODUCTS_FAILED) {
        productsInfo_->reject(make<Error>(news.error));
    } else {
        price(news.products);
    }
    products_.clear();
}

// The currency is what follows the first '=' in the locale: "en_US@currency=USD" splits into two
// parts and gives "USD", while "en_US" gives an empty code. Unlike Google Play's task, a single
// missing product rejects the whole request, though products before it in the list already have
// their new price.
void IosBillingManager::price(const std::vector<AppStoreProduct>& known) {
    if (known.empty()) return productsInfo_->reject(make<Error>("Invalid products"));
    const List<Text> locale = foundation::StringUtil::split(known.front().priceLocale, '=');
    currencyCode_ = locale.size() > 1 ? locale[1] : Text();
    for (const Ref<MarketProductModel>& product : products_) {
        const auto found = std::find_if(known.begin(), known.end(), [&](const AppStoreProduct& candidate) {
            return candidate.identifier == product->offerId;
        });
        if (found == known.end())
            return productsInfo_->reject(
                make<Error>("Products info not found, offerId: " + product->offerId));
        product->price = found->price;
    }
    productsInfo_->resolve();
}

Promise<Ref<ZoPurchase>> IosBillingManager::purchase(const Text& productId) {
    // The purchase events are not matched to a product, so two purchases at once couldn't be told
    // apart.
    if (purchase_ && !purchase_->isCompleted()) {
        logger_->error("Too many purchases requests");
        return foundation::rejected<Ref<ZoPurchase>>(make<Error>("Too many purchases requests"));
    }
    store().setRunsInBackground(true);
    // The local reference keeps the promise at hand even if an event during makePurchase leads to
    // dispose(), which empties the member.
    const auto purchase = purchase_ = make<Purchase>();
    purchasing_.renew();
    for (const auto& name : {AppStoreEvent::PURCHASE_SUCCEEDED, AppStoreEvent::PURCHASE_CANCELLED,
                             AppStoreEvent::PURCHASE_FAILED})
        purchasing_.listen(store(), name, &IosBillingManager::onPurchase);
    store().makePurchase(productId);
    return purchase->promise();
}

void IosBillingManager::onPurchase(const News& news, const AppStoreEvent& event) {
    store().setRunsInBackground(false);
    purchasing_.renew();
    if (event.eventType() == AppStoreEvent::PURCHASE_CANCELLED)
        return purchase_->reject(make<PurchaseError>("Purchase transaction cancel", PurchaseError::CANCEL));
    // A success without a transaction counts as a failure. Its error has id 0, so isCanceled() is
    // false.
    if (event.eventType() == AppStoreEvent::PURCHASE_FAILED || news.transactions.empty())
        return purchase_->reject(make<PurchaseError>());
    purchase_->resolve(recordOf(news.transactions.front()));
}

Promise<IosBillingManager::Purchases> IosBillingManager::restorePurchases() {
    Purchases purchases;
    for (const AppStoreTransaction& transaction : store().pendingTransactions())
        purchases.push_back(recordOf(transaction));
    if (purchases.empty())
        return foundation::rejected<Purchases>(make<Error>("There are no purchases for restoration"));
    return foundation::fulfilled<Purchases>(purchases);
}

// Empty by design of this class: unfinished transactions are given out by restorePurchases().
Promise<IosBillingManager::Purchases> IosBillingManager::pendingPurchases() {
    return foundation::fulfilled<Purchases>(Purchases());
}

Promise<Ref<ZoPurchase>> IosBillingManager::consume(const Ref<ZoPurchase>& purchase) {
    const auto end = make<Purchase>();
    consumptions_.push_back({purchase, end});
    // Only the first entry starts the queue; the others wait for onConsumed. With a, b and c added
    // in turn the sizes are 1, 2 and 3, so a starts at once, b when a ends, and c after b.
    if (consumptions_.size() == 1) consumeNext();
    return end->promise();
}

void IosBillingManager::consumeNext() {
    // Also drops the time-out of the entry before, which is bound to this Subject.
    consuming_.renew();
    if (consumptions_.empty()) return;
    const Ref<ZoPurchase> purchase = consumptions_.front().purchase;
    const Text id = purchase->productId;
    const auto onFinished = [this, id](const News& news) {
        // A late answer to another one says nothing of this one.
        if (!news.transactions.empty() && news.transactions.front().identifier != id) return;
        onConsumed(nullptr);
    };
    consuming_.listen(store(), AppStoreEvent::FINISH_SUCCEEDED, onFinished);
    // No failure event is listened for, so a finish that fails shows up as this time-out.
    timeOut_ = Loop::current().after(
        CONFIRMATION_MILLISECONDS, consuming_.bind([this, purchase] { onConsumed(unconfirmed(*purchase)); }));
    store().finishTransaction(id);
}

void IosBillingManager::onConsumed(const Ref<Error>& error) {
    // The entry is removed and the next one started before the promise settles. A handler that
    // calls consume() then sees the true queue and can't start the same entry twice.
    const Consumption consumption = consumptions_.front();
    consumptions_.pop_front();
    consumeNext();
    error ? consumption.end->reject(error) : consumption.end->resolve(consumption.purchase);
}

} // namespace poker::market
