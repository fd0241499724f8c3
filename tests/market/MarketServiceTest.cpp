#include <gtest/gtest.h>

#include "market/MarketEvent.h"
#include "market/MarketService.h"
#include "market/billing/BillingFactory.h"
#include "market/billing/MockBillingManager.h"
#include "market/billing/PlayMarketBillingManager.h"
#include "market/purchases/RestoreTransaction.h"
#include "social/SocialService.h"
#include "support/Flavour.h"
#include "support/Platform.h"
#include "support/PlayedStores.h"
#include "support/TestPlayer.h"

using namespace poker;
using namespace poker::market;

namespace {

constexpr const char* GOODS =
    R"({"goods":[{"id":1,"offerId":"chips1","currency":0,"amount":1000,"price":1},
                 {"id":2,"offerId":"chips4_v2","currency":0,"amount":2000,"price":3,"actionType":1,
                  "bonusList":[{"currencyId":10,"amount":7}]},
                 {"id":3,"offerId":"chips3_old","currency":0,"amount":1,"price":3},{"id":4,"amount":1}]})";
constexpr const char* SALE =
    R"({"goods":[{"id":5,"offerId":"sale","currency":0,"totalAmount":4000,"price":2,"actionType":2,
                  "bonusDaysVip":3,"bonusAmount":5,"bonusCurrency":3},
                 {"id":6,"offerId":"chips1","totalAmount":9}]})";

// The market of a phone, with its store and its server played by the test.
struct Market : testing::Test {
    Market() {
        test.get<social::SocialService>()->auth("LOCAL");
        test.injector().map<IInAppBillingManager>().toValue(make<PlayMarketBillingManager>("a key"));
        test.loop.settle();
    }
    ~Market() override { PlayMarketExtension::instance() = make<PlayMarketExtension>(); }

    Ref<Outcome> start(std::string_view goods = GOODS, std::string_view sale = SALE) {
        const auto outcome = Outcome::of(market->initMarket());
        test.advance(1);
        if (!goods.empty()) test.billing.answer(goods);
        test.advance(1);
        if (!sale.empty()) test.billing.answer(sale);
        test.advance(10);
        return outcome;
    }
    Ref<Outcome> buy(const char* offer) {
        const auto outcome = Outcome::of(market->purchase(market->getProductByOfferId(offer)));
        test.advance(1);
        return outcome;
    }
    std::string offers() {
        std::string ids;
        for (const auto& product : market->filterProductsList([](const auto&) { return true; }))
            ids += product->offerId + " ";
        return ids;
    }

    const Platform phone{Platform::ANDROID};
    TestPlayer test;
    Ref<PlayedPlayMarket> store = PlayedPlayMarket::install();
    Ref<MarketService> market = test.get<MarketService>();
};

TEST_F(Market, joinsGoodsSalesAndThePricesOfTheStore) {
    const auto outcome = start();
    EXPECT_EQ(outcome->text, "done");
    EXPECT_TRUE(market->isAvailable());
    EXPECT_EQ(offers(), "chips1 chips4_v2 sale ");
    EXPECT_EQ(market->getProductById(1)->price, 1.99);
    EXPECT_EQ(market->getProductById(2)->getBonusByCurrencyId(10)->amount, 7);
    const auto sale = market->getProductById(5);
    EXPECT_DOUBLE_EQ(sale->oldPrice, 4 * 1.99);
    ASSERT_EQ(sale->bonusList.size(), 2u);
    EXPECT_EQ(sale->bonusList[0]->id, 10);
    EXPECT_EQ(sale->bonusList[1]->amount, 5);
    const int questions = test.billing.questions;
    const auto second = Outcome::of(market->initMarket());
    test.advance(10);
    EXPECT_EQ(second->text, "done");
    EXPECT_EQ(test.billing.questions, questions);
}

TEST_F(Market, startsAfterWhateverHasFailed) {
    const struct {
        std::string_view goods, sale, error;
        bool isStoreFailing = false;
    } failures[] = {
        {"", "", "Get products time out"},
        {"{\"goods\":null}", "", "Invalid data"},
        {"{broken", "", "Get products error"},
        {GOODS, "", "time out"},
        {R"({"goods":[{"offerId":"a","actionType":3}]})", "", "Enum not found"},
        {R"({"goods":[]})", R"({"goods":[{"offerId":"sale","actionType":2}]})", "Invalid products list"},
        {GOODS, SALE, "get products failed: no prices 6", true}};
    for (const auto& failure : failures) {
        store->isFailing = failure.isStoreFailing;
        const auto outcome = start(failure.goods, failure.sale);
        test.advance(16'000);
        EXPECT_EQ(outcome->text, failure.error);
        EXPECT_EQ(offers(), "");
        EXPECT_FALSE(market->isAvailable());
        store->isFailing = false;
        EXPECT_EQ(start()->text, "done") << "after " << failure.error;
        market->dispose();
    }
}

TEST_F(Market, aLogoutEndsItsStart) {
    const auto outcome = Outcome::of(market->initMarket());
    test.advance(1);
    market->dispose();
    test.billing.answer(GOODS);
    test.advance(10);
    EXPECT_TRUE(dynamic_cast<const foundation::CancelError*>(outcome->error.get()));
    EXPECT_EQ(offers(), "");
    EXPECT_EQ(start()->text, "done");
}

TEST_F(Market, aPurchaseIsConsumedOnceTheServerAcceptsIt) {
    start();
    std::string bought;
    test.bus().listen(
        market::MarketEvent::ON_PURCHASE_COMPLETE,
        unowned([&](const Ref<MarketProductModel>& product) { bought += product->offerId + " "; }));
    const struct {
        const char* answer;
        const char* outcome;
    } answers[] = {{"", "Purchase error"}, // none
                   {"{}", "Purchase error"},
                   {"[1, 2]", "Purchase error"},
                   {R"({"error_code":"UNKNOWN"})", "Purchase error"},
                   {R"({"error_code":null})", "done"},
                   {R"({"error_code":"PAYMENT_ERROR"})", "done"}};
    for (const auto& [answer, expected] : answers) {
        store->held.clear();
        const auto outcome = buy("chips1");
        EXPECT_NE(test.billing.asked.find("verifyGooglePayment"), std::string::npos);
        EXPECT_EQ(store->held.size(), 1u) << "nobody has verified it yet";
        if (*answer) test.billing.answer(answer);
        test.advance(31'000);
        EXPECT_EQ(outcome->text, expected) << answer;
        EXPECT_EQ(store->held.empty(), outcome->text == "done") << answer;
    }
    EXPECT_EQ(bought, "chips1 chips1 ");
    EXPECT_EQ(offers(), "chips1 chips4_v2 sale ");
    buy("sale");
    test.billing.answer(R"({"status":"OK"})");
    test.advance(1);
    EXPECT_EQ(offers(), "chips1 ") << "one such offer ends them all";
    for (const std::string& line : test.log())
        EXPECT_EQ(line.find("token-"), std::string::npos) << line;
}

TEST_F(Market, aPostponedPaymentLeavesTheOtherGoodsForSale) {
    start();
    store->next = Payment::POSTPONED;
    const auto postponed = buy("chips1");
    EXPECT_FALSE(market->isBuying);
    store->next = Payment::OPEN;
    buy("sale");
    EXPECT_EQ(postponed->text, "Purchase error");
    EXPECT_TRUE(market->isBuying) << "the new one is on its way";
}

TEST_F(Market, whatIsRefusedForEverLetsTheOthersArrive) {
    for (const char* id : {"bad", "chips1", "chips2"})
        store->pay(id);
    const auto restore = [&] {
        test.commands().run<RestoreTransactionCommandSequence>();
        test.advance(1);
        for (int questions = -1; questions != test.billing.questions;) {
            questions = test.billing.questions;
            const bool isBad = test.billing.asked.find("\"bad\"") != std::string::npos;
            test.billing.answer(isBad ? R"({"error_code":"NEVER"})" : R"({"status":"OK"})");
            test.advance(1);
        }
    };
    restore();
    EXPECT_EQ(store->held.size(), 3u);
    restore();
    ASSERT_EQ(store->held.size(), 1u);
    EXPECT_EQ(store->held[0]->productId, "bad");
}

TEST(DesktopMarket, sellsWithoutTheServer) {
    TestPlayer test;
    test.injector().map<IInAppBillingManager>().toValue(make<MockBillingManager>());
    const auto product = make<MarketProductModel>();
    const auto outcome = Outcome::of(test.get<MarketService>()->purchase(product));
    test.advance(2900);
    EXPECT_EQ(outcome->text, "open");
    test.advance(200);
    EXPECT_EQ(outcome->text, "done");
    EXPECT_EQ(test.billing.questions, 0);
}

TEST(DesktopMarket, pretendsNoPurchaseToRealPlayers) {
    const Flavour flavour(2, "production");
    BillingFactory::restart();
    TestPlayer test;
    const auto market = test.get<MarketService>();
    const auto start = Outcome::of(market->initMarket());
    const auto purchase = Outcome::of(market->purchase(make<MarketProductModel>()));
    test.advance(5000);
    EXPECT_EQ(start->text, "There is no store on this device");
    EXPECT_EQ(purchase->text, "Purchase error");
    BillingFactory::restart();
}

} // namespace
