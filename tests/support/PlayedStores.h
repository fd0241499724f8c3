#pragma once

#include <algorithm>

#include "kernel/Loop.h"
#include "kernel/Promise.h"
#include "market/billing/AppStoreExtension.h"
#include "market/billing/PlayMarketExtension.h"

namespace poker {

// What the store makes of the next purchase.
enum class Payment {
    TAKEN,
    TAKEN_SILENTLY, // the client never hears of it
    CANCELLED,
    REFUSED,
    POSTPONED,
    OPEN, // the player looks at the store's window
};

// What the stores of all phones have in common.
struct PlayedStore {
    virtual ~PlayedStore() = default;
    // Paid, and not yet finished.
    virtual std::size_t numHeld() const = 0;

    Payment next = Payment::TAKEN;
    double delay = 0;
    std::vector<Text> sold; // the products, in order
};

// Google Play as the test plays it. It outlives the client, with what is paid and not yet consumed.
//
//     PlayedPlayMarket& store = PlayedPlayMarket::install();
//     store.next = Payment::POSTPONED;
class PlayedPlayMarket final : public market::PlayMarketExtension, public PlayedStore {
public:
    using Purchase = market::PlayMarketPurchase;
    using Event = market::PlayMarketEvent;
    using News = market::PlayMarketNews;

    static Ref<PlayedPlayMarket> install() {
        const auto store = make<PlayedPlayMarket>();
        instance() = store;
        return store;
    }

    std::size_t numHeld() const override { return held.size(); }
    bool isSupported() const override { return hasBilling; }
    bool setUp(const Text&) override {
        tell(setUpError.isNone() ? Event::SETUP_SUCCEEDED : Event::SETUP_FAILED, {"setup", setUpError});
        return true;
    }
    bool requestProducts(const std::vector<Text>& ids) override {
        asked = ids;
        if (isFailing) {
            tell(Event::PRODUCTS_FAILED, {"no prices", "6"});
        } else {
            tell(Event::PRODUCTS_LOADED, {.products = products});
        }
        return true;
    }
    bool makePurchase(const Text& productId) override {
        if (find(productId)) {
            tell(Event::PURCHASE_FAILED, {"owned", "7"});
        } else if (next == Payment::CANCELLED) {
            tell(Event::PURCHASE_FAILED, {"cancelled", "1"});
        } else if (next == Payment::REFUSED) {
            tell(Event::PURCHASE_FAILED,
                 {"refused", "6", {}, {purchase(productId, Purchase::State::FAILED)}});
        } else if (next == Payment::POSTPONED) {
            tell(Event::PURCHASES_UPDATED, {.purchases = {purchase(productId, Purchase::State::DEFERRED)}});
        } else if (next != Payment::OPEN) {
            const auto paid = pay(productId);
            if (next == Payment::TAKEN) tell(Event::PURCHASES_UPDATED, {.purchases = {paid}});
        }
        return true;
    }
    // Nobody hears of it before a restore.
    Ref<Purchase> pay(const Text& productId) {
        sold.push_back(productId);
        held.push_back(purchase(productId, Purchase::State::PURCHASED));
        return held.back();
    }
    void finishPurchase(const Purchase& finished) override { finishedIds.push_back(finished.productId); }
    void consumePurchase(const Text& productId) override {
        const auto count = std::erase_if(held, [&](const auto& one) { return one->productId == productId; });
        if (isSilentWhenConsuming) return;
        count ? tell(Event::CONSUME_SUCCEEDED) : tell(Event::CONSUME_FAILED, {"not owned", "8"});
    }
    void restorePurchases() override {
        if (!held.empty()) tell(Event::PURCHASES_UPDATED, {.purchases = held});
        tell(Event::RESTORE_SUCCEEDED);
    }
    std::vector<Ref<Purchase>> pendingPurchases() override { return pending; }

    void tell(const Event::Name& name, const News& news = {}) {
        Loop::current().after(
            delay, unowned([store = Ref<PlayedPlayMarket>(this), name, news] { store->raise(name, news); }));
    }
    Ref<Purchase> purchase(const Text& productId, Purchase::State state) {
        const auto made = make<Purchase>();
        made->productId = productId;
        made->transactionId = "token-" + std::to_string(++count_);
        made->transactionReceipt = "order-" + std::to_string(count_);
        made->state = state;
        return made;
    }
    Ref<Purchase> find(const Text& productId) const {
        for (const auto& one : held) {
            if (one->productId == productId) return one;
        }
        return {};
    }

    bool hasBilling = true;
    Text setUpError;
    bool isFailing = false; // when asked for prices
    bool isSilentWhenConsuming = false;
    std::vector<market::PlayMarketProduct> products{{"chips1", 1.99, " EUR "}};
    std::vector<Ref<Purchase>> held;
    std::vector<Ref<Purchase>> pending;
    std::vector<Text> asked;
    std::vector<Text> finishedIds;

private:
    int count_ = 0;
};

// The App Store, likewise.
class PlayedAppStore final : public market::AppStoreExtension, public PlayedStore {
public:
    using Event = market::AppStoreEvent;
    using News = market::AppStoreNews;

    static Ref<PlayedAppStore> install() {
        const auto store = make<PlayedAppStore>();
        instance() = store;
        return store;
    }

    std::size_t numHeld() const override { return held.size(); }
    bool isSupported() const override { return true; }
    void requestProducts(const std::vector<Text>& ids) override {
        if (sellsAll) products.clear();
        for (std::size_t i = 0; sellsAll && i < ids.size(); ++i)
            products.push_back({ids[i], 1, "en_US@currency=USD"});
        tell(products.empty() ? Event::PRODUCTS_FAILED : Event::PRODUCTS_SUCCEEDED,
             {.error = "no prices", .products = products});
    }
    void makePurchase(const Text& productId) override {
        if (next == Payment::CANCELLED) return tell(Event::PURCHASE_CANCELLED);
        if (next == Payment::REFUSED) return tell(Event::PURCHASE_FAILED);
        if (next == Payment::OPEN || next == Payment::POSTPONED) return;
        const std::string id = std::to_string(++count_);
        sold.push_back(productId);
        held.push_back({id, productId + ":" + id});
        if (next == Payment::TAKEN) tell(Event::PURCHASE_SUCCEEDED, {.transactions = {held.back()}});
    }
    void finishTransaction(const Text& identifier) override {
        std::erase_if(held, [&](const auto& one) { return one.identifier == identifier; });
        if (!isSilentWhenFinishing) tell(Event::FINISH_SUCCEEDED, {.transactions = {{identifier, {}}}});
    }
    std::vector<market::AppStoreTransaction> pendingTransactions() override { return held; }
    void setRunsInBackground(bool value) override { runsInBackground = value; }

    void tell(const Event::Name& name, const News& news = {}) {
        Loop::current().after(
            delay, unowned([store = Ref<PlayedAppStore>(this), name, news] { store->raise(name, news); }));
    }

    bool sellsAll = false; // for 1 each
    bool isSilentWhenFinishing = false;
    bool runsInBackground = false;
    std::vector<market::AppStoreProduct> products;
    std::vector<market::AppStoreTransaction> held;

private:
    int count_ = 0;
};

// What becomes of a promise: "open", "done", or its error's message.
struct Outcome : Object {
    std::string text = "open";
    Ref<Error> error;

    template <class T>
    static Ref<Outcome> of(Promise<T> promise) {
        const auto outcome = make<Outcome>();
        promise.then(unowned([outcome] { outcome->text = "done"; }),
                     unowned([outcome](const Ref<Error>& error) {
                         outcome->text = error->message();
                         outcome->error = error;
                     }));
        return outcome;
    }
};

} // namespace poker
