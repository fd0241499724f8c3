#pragma once

#include "foundation/models/Model.h"
#include "foundation/models/Watched.h"
#include "foundation/promises/Promises.h"
#include "kernel/Subject.h"
#include "market/MarketProductModel.h"

namespace poker::market {

class IInAppBillingManager;
struct ZoPurchase;

// What is sold for money: the server's goods with the prices of the device's store.
//
//     market->initMarket().then(bind(this, &ShowMarketActionPopupCommand::onMarket));
//     market->purchase(market->getProductByOfferId("chips1"));
//
// A purchase raises MarketEvent::ON_PURCHASE_COMPLETE. It changes no balance: the server tells the new one.
class MarketService final : public foundation::Model {
public:
    using Purchases = std::vector<Ref<ZoPurchase>>;

    // Its time isn't over, if it has one.
    static bool isActionAvailable(const MarketProductModel& product);

    // Everybody shares one start. After a failure the next call starts anew; a logout ends it as a
    // CancelError.
    Promise<> initMarket(bool fromCache = true);
    // With products to sell, and a store that sells them.
    bool isAvailable() const;
    void dispose();

    // One is on its way: the pages take no other.
    foundation::Watched<bool> isBuying{false};
    // Rejected with "Purchase error", also when the player gives up. Only the log tells more.
    Promise<Ref<MarketProductModel>> purchase(const Ref<MarketProductModel>& product);
    // Of the store: paid, and not yet delivered.
    Promise<Purchases> restore();
    Promise<Purchases> pending();

    void removeProduct(const Ref<MarketProductModel>& product) { products_.removeProduct(product); }
    Ref<MarketProductModel> getProductByOfferId(const Text& offerId) const {
        return products_.getProductByOfferId(offerId);
    }
    Ref<MarketProductModel> getProductById(int id) const { return products_.getProductById(id); }
    // By MarketProducts::byType, say.
    MarketProducts::List filterProductsList(const MarketProducts::Filter& filter) const {
        return products_.filterProductsList(filter);
    }
    Ref<MarketProductModel> filterOneProduct(const MarketProducts::Filter& filter) const {
        return products_.filterOneProduct(filter);
    }

private:
    using Goods = std::vector<MarketProductContract>;

    void start();
    template <class Command>
    Promise<> loadGoods();
    void addGoods(const Goods& goods);
    Promise<> loadPrices();
    void calculateOldPrices();
    void onStarted();
    void onFailed(const Ref<Error>& error);
    void onPurchased(const Ref<MarketProductModel>& product);
    void endPurchase() { isBuying.set(false); }

    Inject<IInAppBillingManager, LATE> billing; // its settings come with the start
    MarketProducts products_;
    Ref<Deferred<>> init_;
    bool hasStore_ = false;
    Subject visit_{this};    // the player's, until he leaves: the start, and what he buys
    Subject purchase_{this}; // the latest: an earlier one that fails late doesn't end it
};

} // namespace poker::market
