/*
 * Runs one price request against the Google Play extension and writes the answer into the given
 * products. execute() starts listening, sends the ids and hands out the promise of a deferred made
 * with the object, so an instance serves a single run. The loaded and failed events end the
 * listening and settle that promise; an invalid product can reject it earlier. The currency code
 * goes to the billing manager, whose formatter the priced products share.
 */
#include "market/billing/GetProductsTask.h"

#include <algorithm>

#include "foundation/logging/NullLogger.h"
#include "market/billing/PlayMarketBillingError.h"
#include "market/billing/PlayMarketBillingManager.h"

namespace poker::market {

GetProductsTask::GetProductsTask(bool rejectIfProductNotFound, Ref<ILogger> logger)
    : rejectIfProductNotFound_(rejectIfProductNotFound),
      logger_(logger ? std::move(logger) : foundation::NullLogger::instance()) {}

void GetProductsTask::reject(Text message) {
    task_->reject(make<PlayMarketBillingError>(std::move(message)));
}

Promise<> GetProductsTask::execute(const MarketProducts::List& products) {
    if (products.empty()) {
        reject("list is empty");
        return task_->promise();
    }
    products_ = products;
    const std::vector<Text> ids = BaseBillingManager::getProductsIds(products_);
    std::string names;
    for (const Text& id : ids)
        names += (names.empty() ? "" : ", ") + id;
    PlayMarketExtension& store = *PlayMarketExtension::instance();
    // Listening starts before the request, so an answer that comes during the call isn't missed.
    store.listen(PlayMarketEvent::PRODUCTS_LOADED, this, &GetProductsTask::onLoaded);
    store.listen(PlayMarketEvent::PRODUCTS_FAILED, this, &GetProductsTask::onFailed);
    store.listen(PlayMarketEvent::PRODUCT_INVALID, this, &GetProductsTask::onInvalid);
    if (store.requestProducts(ids)) {
        logger_->debug("GetProductsTask getProducts: {0}", names);
    } else {
        logger_->error("GetProductsTask getProducts: request is unsuccessful");
        reject("request is unsuccessful");
    }
    return task_->promise();
}

void GetProductsTask::onLoaded(const PlayMarketNews& news, const PlayMarketEvent& event) {
    endSubscriptions();
    logger_->debug("GetProductsTask products_loadedHandler, event: {0}", event.toString());
    price(news.products);
    products_.clear();
}

// The first known product's currency serves the whole list. With a, b and c wanted but only a and
// c known, b keeps its old price and the promise resolves. If missing products are to be refused,
// a is already priced when b rejects, and c stays as it was.
void GetProductsTask::price(const std::vector<PlayMarketProduct>& known) {
    if (known.empty()) return reject("Invalid products list");
    PlayMarketBillingManager::setCurrencyCode(known.front().currencyCode);
    for (const Ref<MarketProductModel>& product : products_) {
        const auto found = std::find_if(known.begin(), known.end(), [&](const PlayMarketProduct& candidate) {
            return candidate.id == product->offerId;
        });
        if (found != known.end()) {
            product->currencyFormatter = &PlayMarketBillingManager::currencyFormatter;
            product->price = found->price;
        } else if (rejectIfProductNotFound_) {
            return reject("Products info not found, offerId: " + product->offerId);
        }
    }
    task_->resolve();
}

void GetProductsTask::onFailed(const PlayMarketNews& news, const PlayMarketEvent& event) {
    endSubscriptions();
    logger_->error("GetProductsTask products_failedHandler, event: {0}", event.toString());
    reject("get products failed: " + news.message + " " + news.errorCode);
}

// The product's id comes in errorCode here. It matters only if it is one of this task's own
// products; listening goes on either way.
void GetProductsTask::onInvalid(const PlayMarketNews& news, const PlayMarketEvent& event) {
    logger_->error("GetProductsTask product_invalidHandler, event: {0}", event.toString());
    if (!rejectIfProductNotFound_) return;
    const bool isWanted = std::any_of(products_.begin(), products_.end(), [&](const auto& product) {
        return product->offerId == news.errorCode;
    });
    if (isWanted) reject("Invalid product: " + news.message + " " + news.errorCode);
}

} // namespace poker::market
