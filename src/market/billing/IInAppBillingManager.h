#pragma once

#include "foundation/errors/Errors.h"
#include "foundation/promises/Promises.h"
#include "kernel/Signal.h"
#include "market/MarketProductModel.h"
#include "mvc/ILogger.h"

namespace poker::market {

// A purchase as its store tells it. It is not for logs: they name a purchase by its product.
struct ZoPurchase : Object {
    Text productId;
    Text purchaseToken;
    Text orderId; // the receipt
    Text receipt;
    Text userId;
    Any storePurchase; // the store's own, for finishing it
};

class PurchaseError : public ErrorKind<PurchaseError, foundation::DataError> {
public:
    static constexpr int CANCEL = -1; // by the player
    explicit PurchaseError(Text message = {}, int id = 0, Any data = {})
        : ErrorKind(id, std::move(data), std::move(message)) {}
    bool isCanceled() const noexcept { return errorID() == CANCEL; }
};

// The store of the device. Each promise is rejected with an Error that names the failure.
class IInAppBillingManager {
public:
    using Purchases = std::vector<Ref<ZoPurchase>>;

    virtual ~IInAppBillingManager() = default;
    // The payment may take days: meanwhile something else can be bought.
    Signal<> postponed;
    // Shared until it has failed; then the next call tries anew.
    virtual Promise<> init() = 0;
    virtual void dispose() = 0;
    // Writes the store's prices into the products.
    virtual Promise<> getProductsInfo(const MarketProducts::List& products, bool fromCache = true) = 0;
    // A purchase that the player gives up is a PurchaseError that is cancelled.
    virtual Promise<Ref<ZoPurchase>> purchase(const Text& productId) = 0;
    Promise<Ref<ZoPurchase>> purchaseProduct(const MarketProductModel& product) {
        return purchase(product.offerId);
    }
    // Those that have yet to be completed.
    virtual Promise<Purchases> restorePurchases() = 0;
    virtual Promise<Purchases> pendingPurchases() = 0;
    // Finishes a purchase once the game server has verified it.
    virtual Promise<Ref<ZoPurchase>> consume(const Ref<ZoPurchase>& purchase) = 0;
    virtual bool hasMarketAccess() const = 0;
    virtual bool isSupported() const = 0;
    // None: nothing is written.
    virtual void setLogger(Ref<ILogger> logger) = 0;
};

} // namespace poker::market
