#include <gtest/gtest.h>

#include "market/billing/IosBillingManager.h"
#include "market/billing/PlayMarketBillingError.h"
#include "market/billing/PlayMarketBillingManager.h"
#include "support/PlayedStores.h"
#include "support/TestLoop.h"

using namespace poker;
using namespace poker::market;

namespace {

MarketProducts::List goods(std::initializer_list<const char*> ids) {
    MarketProducts::List products;
    for (const char* id : ids) {
        products.push_back(make<MarketProductModel>());
        products.back()->offerId = id;
        products.back()->price = 9;
    }
    return products;
}

struct PlayMarket : testing::Test {
    ~PlayMarket() override { PlayMarketExtension::instance() = make<PlayMarketExtension>(); }
    Ref<Outcome> buy(const char* id) {
        const auto outcome = Outcome::of(manager->purchase(id));
        loop.settle();
        return outcome;
    }
    std::string restored() {
        std::string ids;
        manager->restorePurchases().then(unowned([&](const IInAppBillingManager::Purchases& purchases) {
            for (const auto& purchase : purchases)
                ids += purchase->productId + ":" + purchase->purchaseToken + ":" + purchase->orderId + " ";
        }));
        loop.advance(1);
        return ids;
    }

    TestLoop loop;
    Ref<PlayedPlayMarket> store = PlayedPlayMarket::install();
    Ref<PlayMarketBillingManager> manager = make<PlayMarketBillingManager>("a key");
};

TEST_F(PlayMarket, startsOnceAndAnewAfterAFailure) {
    const auto start = [&] {
        const auto outcome = Outcome::of(manager->init());
        loop.advance(1);
        return outcome;
    };
    store->hasBilling = false;
    EXPECT_EQ(start()->error->errorID(), PlayMarketBillingError::IS_NOT_SUPPORTED);
    store->hasBilling = true;
    store->setUpError = "3";
    const auto failed = start();
    EXPECT_EQ(failed->text, "Handle setup market fail: setup");
    EXPECT_EQ(failed->error->errorID(), PlayMarketBillingResponseCodes::BILLING_UNAVAILABLE);
    EXPECT_FALSE(manager->hasMarketAccess());
    store->setUpError = {};
    EXPECT_EQ(start()->text, "done");
    EXPECT_TRUE(manager->hasMarketAccess());
    EXPECT_EQ(Outcome::of(make<PlayMarketBillingManager>(" ")->init())->text, "open");
    manager = make<PlayMarketBillingManager>(" ");
    EXPECT_EQ(start()->text, "GooglePlayLicenseKey is not valid:  ");
}

TEST_F(PlayMarket, pricesWhatItKnows) {
    const auto products = goods({"chips1", "chips2"});
    const auto priced = Outcome::of(manager->getProductsInfo(products));
    loop.advance(1);
    EXPECT_EQ(priced->text, "done");
    EXPECT_EQ(products[0]->price, 1.99);
    EXPECT_NE(products[0]->priceToString().find("EUR"), std::string::npos);
    EXPECT_EQ(products[1]->priceToString(), "9");
    const auto empty = Outcome::of(manager->getProductsInfo({}));
    store->isFailing = true;
    const auto failed = Outcome::of(manager->getProductsInfo(products));
    loop.advance(1);
    EXPECT_EQ(empty->text, "list is empty");
    EXPECT_EQ(failed->text, "get products failed: no prices 6");
}

TEST_F(PlayMarket, sellsOneProductAtATime) {
    store->next = Payment::OPEN;
    const auto first = buy("chips1");
    EXPECT_EQ(buy("chips2")->text, "Too many purchases requests");
    // Others are restored meanwhile: that is no news of this one.
    store->tell(
        PlayMarketEvent::PURCHASES_UPDATED,
        {.purchases = {store->pay("coins1"), store->purchase("coins2", PlayMarketPurchase::State::RESTORED),
                       store->purchase("coins3", PlayMarketPurchase::State::FAILED)}});
    store->tell(PlayMarketEvent::PURCHASE_FAILED,
                {"", "6", {}, {store->purchase("coins3", PlayMarketPurchase::State::FAILED)}});
    loop.advance(1);
    EXPECT_EQ(first->text, "open");
    EXPECT_TRUE(store->finishedIds.empty());
    store->tell(PlayMarketEvent::PURCHASES_UPDATED, {.purchases = {store->pay("chips1")}});
    loop.advance(1);
    EXPECT_EQ(first->text, "done");

    store->next = Payment::CANCELLED;
    const auto cancelled = buy("chips2");
    loop.advance(1);
    EXPECT_EQ(cancelled->error->errorID(), PurchaseError::CANCEL);
    store->next = Payment::REFUSED;
    const auto refused = buy("chips2");
    loop.advance(1);
    EXPECT_EQ(refused->text, "refused 6");
    EXPECT_EQ(store->finishedIds, std::vector<Text>{"chips2"});
    const auto owned = buy("chips1");
    loop.advance(1);
    EXPECT_EQ(owned->text, "owned 7");
}

TEST_F(PlayMarket, neitherALogoutNorAPostponedPaymentStandsInTheWay) {
    store->next = Payment::OPEN;
    const auto left = buy("chips1");
    manager->dispose();
    loop.settle();
    EXPECT_EQ(left->text, "The market has ended");
    store->next = Payment::POSTPONED;
    const auto postponed = buy("chips2");
    loop.advance(1);
    EXPECT_EQ(postponed->text, "open");
    store->next = Payment::TAKEN;
    const auto next = buy("chips3");
    loop.advance(1);
    EXPECT_EQ(postponed->text, "The payment is postponed: chips2");
    EXPECT_EQ(next->text, "done");
    store->pay("chips1");
    store->pay("chips2");
    EXPECT_EQ(restored(), "chips3:token-2:order-2 chips1:token-3:order-3 chips2:token-4:order-4 ");
}

TEST_F(PlayMarket, pendingPurchasesCanBeVerified) {
    store->pending = {store->purchase("chips1", PlayMarketPurchase::State::PURCHASED)};
    Ref<ZoPurchase> pending;
    manager->pendingPurchases().then(
        unowned([&](const IInAppBillingManager::Purchases& purchases) { pending = purchases.at(0); }));
    loop.settle();
    EXPECT_EQ(pending->productId + pending->purchaseToken + pending->orderId, "chips1token-1order-1");
    store->held = store->pending;
    const auto consumed = Outcome::of(manager->consume(pending));
    const auto second = Outcome::of(manager->consume(pending));
    loop.advance(1);
    EXPECT_EQ(consumed->text, "done");
    EXPECT_EQ(second->text, "Too many consume requests");
    EXPECT_TRUE(store->held.empty());
}

TEST_F(PlayMarket, waitsForNoConfirmationTooLong) {
    const auto consume = [&] {
        const auto purchase = make<ZoPurchase>();
        purchase->productId = store->pay("chips1")->productId;
        return Outcome::of(manager->consume(purchase));
    };
    store->isSilentWhenConsuming = true;
    const auto silent = consume();
    loop.advance(31'000);
    EXPECT_EQ(silent->text, "The store hasn't confirmed the end of chips1");
    store->isSilentWhenConsuming = false;
    const auto next = consume();
    loop.advance(1);
    EXPECT_EQ(next->text, "done");
}

struct AppStore : testing::Test {
    ~AppStore() override { AppStoreExtension::instance() = make<AppStoreExtension>(); }
    Ref<Outcome> buy() {
        const auto outcome = Outcome::of(manager->purchase("game.chips1"));
        loop.advance(1);
        return outcome;
    }
    TestLoop loop;
    Ref<PlayedAppStore> store = PlayedAppStore::install();
    Ref<IosBillingManager> manager = make<IosBillingManager>();
};

TEST_F(AppStore, pricesAllOrFails) {
    const auto products = goods({"chips1", "chips2"});
    const auto price = [&](bool fromCache) {
        const auto outcome = Outcome::of(manager->getProductsInfo(products, fromCache));
        loop.advance(1);
        return outcome->text;
    };
    EXPECT_EQ(price(true), "no prices");
    store->products = {{"chips1", 1.99, "de_DE@currency=EUR"}};
    EXPECT_EQ(price(true), "no prices");
    EXPECT_EQ(price(false), "Products info not found, offerId: chips2");
    store->products.push_back({"chips2", 3.99, ""});
    EXPECT_EQ(price(false), "done");
    EXPECT_NE(products[1]->priceToString().find("EUR"), std::string::npos);
}

TEST_F(AppStore, sellsOneProductAtATimeAndRestsAfterwards) {
    store->next = Payment::OPEN;
    const auto first = buy();
    EXPECT_TRUE(store->runsInBackground);
    EXPECT_EQ(buy()->text, "Too many purchases requests");
    manager->dispose();
    loop.settle();
    EXPECT_EQ(first->text, "The market has ended");
    EXPECT_FALSE(store->runsInBackground);
    for (const auto& [payment, id] : {std::pair{Payment::CANCELLED, -1}, {Payment::REFUSED, 0}}) {
        store->next = payment;
        EXPECT_EQ(buy()->error->errorID(), id);
        EXPECT_FALSE(store->runsInBackground);
    }
    const auto none = Outcome::of(manager->restorePurchases());
    store->next = Payment::TAKEN;
    EXPECT_EQ(buy()->text, "done");
    EXPECT_EQ(none->text, "There are no purchases for restoration");
    EXPECT_FALSE(store->runsInBackground);
}

TEST_F(AppStore, finishesOneAfterAnotherAndWaitsForNoneTooLong) {
    const auto finish = [&](const char* id) {
        const auto purchase = make<ZoPurchase>();
        purchase->productId = id;
        return Outcome::of(manager->consume(purchase));
    };
    store->isSilentWhenFinishing = true;
    const auto silent = finish("1");
    const auto second = finish("2");
    loop.advance(29'000);
    EXPECT_EQ(silent->text, "open");
    loop.advance(2'000);
    EXPECT_EQ(silent->text, "The store hasn't confirmed the end of 1");
    store->tell(AppStoreEvent::FINISH_SUCCEEDED, {.transactions = {{"1", {}}}});
    loop.advance(1);
    EXPECT_EQ(second->text, "open") << "that was the first one's answer";
    store->tell(AppStoreEvent::FINISH_SUCCEEDED, {.transactions = {{"2", {}}}});
    loop.advance(1);
    EXPECT_EQ(second->text, "done");
}

} // namespace
