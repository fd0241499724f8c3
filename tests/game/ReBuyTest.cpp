#include <gtest/gtest.h>

#include "connection/ServerEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/ReBuyCommand.h"
#include "game/flow/SeatEvents.h"
#include "support/TestBuyInPopup.h"
#include "support/TestPlayer.h"
#include "support/TestWindow.h"
#include "table/GameEvent.h"

using namespace poker;
using namespace poker::game;
using table::GameEvent;

namespace {

// The player sits at a table where 400 chips are the least.
struct ReBuyTest : testing::Test {
    ReBuyTest() {
        test.injector().map<IBuyInPopup>().toValue(popup);
        test.bus().listen(GameEvent::ON_LEAVE_PLACE, unowned([this] { ++departures; }));
        const auto table = make<table::TableModel>();
        table->init({.id = 7,
                     .minBlind = 4,
                     .minDeposit = 400,
                     .pokerType = "HOLDEM",
                     .gameType = "REGULAR",
                     .placesCount = 5});
        game->initGame(table);
        game->setPlayers({{.guid = "me", .index = 2}});
        game->addPlayerToPlace(game->mePokerPlayer());
    }
    ~ReBuyTest() override { game->destroy(); }
    void run(double chips) {
        test.user->updateCurrency(0, chips);
        test.game.asked.clear();
        test.commands().run<ReBuyCommand>(game);
    }
    void buyIn(double amount) {
        test.bus().raise(GameEvent::ON_BUY_IN, BuyIn{amount});
        popup->close();
    }
    // The server tells the player's stack.
    void tell(double balance) {
        const table::UpdatePokerPlayerContract update{
            table::PokerPlayerContract{.guid = "me", .balance = balance, .index = 2}};
        game->onPlayerUpdate(&update);
    }
    static constexpr const char* ASKS_FOR_HIM = R"(getPlayerByGuid {"guid":"me"})";
    static std::string asks(const std::string& amount) {
        return R"(increasePlayerBalance {"gameTableId":7,"amount":)" + amount + "}";
    }
    double balance() { return game->mePokerPlayerBalance(); }

    TestPlayer test;
    Ref<TestBuyInPopup> popup = make<TestBuyInPopup>();
    TestWindow<popup::MarketOpening> market{test};
    int departures = 0;
    Ref<PokerGameModel> game = test.injector().create<PokerGameModel>();
};

TEST_F(ReBuyTest, paysWhatIsWantedAndAffordable) {
    test.holdBalances(R"({"0":0})");
    const struct {
        double target, stack, chips, automatic;
        std::string asked;
        double left;
    } cases[] = {
        {500, 300, 1000, 0, asks("200"), 0}, {500, 300, 150, 0, asks("150"), 0}, {500, 600, 1000, 0, "", 0},
        {0, 0, 600, 800, asks("600"), 0},    {0, 300, 1000, 800, "", 0},
    };
    for (const auto& row : cases) {
        game->delayReBuyAmount = row.target;
        game->autoReBuyAmount = row.automatic;
        game->isAutoReBuy = row.automatic > 0;
        tell(row.stack);
        run(row.chips);
        EXPECT_EQ(test.game.asked, row.asked);
        EXPECT_EQ(game->delayReBuyAmount, row.left);
        if (!row.asked.empty()) test.game.answer("{}");
    }
    EXPECT_TRUE(market.openings.empty());
    tell(0);
    game->delayReBuyAmount = 500;
    run(0);
    run(399);
    EXPECT_EQ(test.game.asked, "");
    EXPECT_EQ(market.openings.size(), 1U) << "an open market stays as it is";
    EXPECT_EQ(popup->openings, 0);
}

TEST_F(ReBuyTest, asksOnceAndTakesNoAnswerForARefusal) {
    test.holdBalances(R"({"0":1000})");
    run(1000);
    run(1000); // the next hand is over, and he still thinks
    EXPECT_EQ(popup->openings, 1);
    EXPECT_TRUE(popup->opening.closeAfterExpires);
    buyIn(400);
    EXPECT_EQ(test.game.asked, asks("400"));
    EXPECT_EQ(test.game.questions, 1);
    EXPECT_EQ(balance(), 400);
    test.game.answer("{}");
    EXPECT_EQ(departures, 0);

    for (const bool hasAnswer : {true, false}) {
        tell(0);
        run(1000);
        hasAnswer ? buyIn(0) : popup->close();
        EXPECT_EQ(test.game.asked, R"(validateFreePlayer {"gameTableId":7})");
    }
    EXPECT_EQ(departures, 2);

    // Who has got up all-in loses his seat with the hand.
    run(1000);
    const table::UpdatePokerPlayerContract freed{table::PokerPlayerContract{.index = 2}};
    game->onPlayerUpdate(&freed);
    EXPECT_FALSE(popup->isOpen());
    tell(0);

    // Nobody refuses anything when the connection is lost, or the table closed.
    run(1000);
    test.bus().raise(connection::ServerEvent::INVALID_SESSION);
    EXPECT_FALSE(popup->isOpen());
    run(1000);
    EXPECT_TRUE(popup->isOpen());
    game->destroy();
    EXPECT_FALSE(popup->isOpen());
    EXPECT_EQ(departures, 2);
}

TEST_F(ReBuyTest, aFailureTakesBackWhatWasShown) {
    test.holdBalances(R"({"0":1000})");
    for (const bool isTold : {false, true}) {
        tell(0);
        run(1000);
        buyIn(400);
        if (isTold) tell(400); // only the answer was lost
        EXPECT_EQ(test.game.asked, asks("400"));
        test.advance(60'000);
        EXPECT_EQ(balance(), isTold ? 400 : 0);
        EXPECT_EQ(test.game.asked, ASKS_FOR_HIM) << "no second payment";
    }
    game->delayReBuyAmount = 500;
    run(1000);
    EXPECT_EQ(game->delayReBuyAmount, 0);
    test.game.answer("{}", "error");
    EXPECT_EQ(game->delayReBuyAmount, 500);
    tell(0); // no next hand may come
    run(1000);
    test.game.asked.clear();
    test.game.answer("{}", "error");
    EXPECT_EQ(test.game.asked, asks("500"));
    test.game.answer("{}");

    game->delayReBuyAmount = 0;
    game->isAutoReBuy = true;
    game->autoReBuyAmount = 400;
    tell(0);
    run(1000);
    test.game.asked.clear();
    test.game.answer("{}", "error");
    EXPECT_EQ(test.game.asked, asks("400")) << "refused: asked again";
}

// After a silence he may have got what he wished for: more isn't bought unasked.
TEST_F(ReBuyTest, onlyARefusalKeepsTheWishOfWhoHasChipsLeft) {
    test.holdBalances(R"({"0":1000})");
    enum End { REFUSAL, SILENCE, LOSS };
    for (const End end : {REFUSAL, SILENCE, LOSS}) {
        tell(300);
        game->delayReBuyAmount = 500;
        run(1000);
        EXPECT_EQ(test.game.asked, asks("200"));
        if (end == REFUSAL) test.game.answer("{}", "error");
        if (end == LOSS) test.game.provider->disconnect();
        test.advance(5000);
        EXPECT_EQ(game->delayReBuyAmount, end == REFUSAL ? 500 : 0) << end;
        EXPECT_EQ(test.game.asked, asks("200")) << "once";
    }
    tell(0);
    run(1000);
    EXPECT_TRUE(popup->isOpen());
}

// The answer is lost. If he has got the chips, and loses some in the next hand, no more are bought unasked.
TEST_F(ReBuyTest, aWishThatMayBePaidIsUsedUp) {
    test.holdBalances(R"({"0":1000})");
    const std::string me = R"({"player":{"guid":"me","index":2,)";
    const struct {
        const char* name;
        std::string told; // what the server says of him after the silence; empty if the line is lost
        bool isPaid;
    } cases[] = {
        {"lost line", "", false},
        {"he has posted a blind", me + R"("balance":450,"status":4,"playerCards":{"count":2}}})", true},
        {"he is all in", me + R"("balance":0,"bet":500,"status":4,"playerCards":{"count":2}}})", true},
        {"never paid", me + R"("balance":0}})", false},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        tell(0);
        game->delayReBuyAmount = 500;
        run(1000);
        EXPECT_EQ(test.game.asked, asks("500"));
        if (row.told.empty()) {
            test.game.provider->disconnect();
        } else {
            test.advance(5000);
            EXPECT_EQ(test.game.asked, ASKS_FOR_HIM);
            test.game.answer(row.told);
            EXPECT_EQ(test.game.asked, row.isPaid ? ASKS_FOR_HIM : asks("500"));
            if (!row.isPaid) test.game.answer("{}");
        }
        EXPECT_EQ(game->delayReBuyAmount, 0);
        game->mePokerPlayer()->clear(); // the hand is over
    }
    tell(0);
    run(1000);
    EXPECT_TRUE(popup->isOpen()) << "without automatic rebuy he is asked";
}

// At the table for five, that is; with others there the next hand's end tries again.
TEST_F(ReBuyTest, whoIsRefusedWhereNoHandFollowsIsAskedOnce) {
    test.holdBalances(R"({"0":1000})");
    game->isAutoReBuy = true;
    game->autoReBuyAmount = 400;
    const auto refuse = [&](int times) {
        for (int i = 0; i < times; ++i) {
            EXPECT_EQ(test.game.asked, asks("400"));
            test.game.asked.clear();
            test.game.answer("{}", "error");
        }
    };
    for (const auto& [wish, isSilent] : {std::pair{0, false}, {400, false}, {400, true}}) {
        game->delayReBuyAmount = wish;
        run(1000);
        refuse(3);
        EXPECT_TRUE(popup->isOpen());
        buyIn(400);
        isSilent ? test.advance(60'000) : refuse(1);
        EXPECT_FALSE(popup->isOpen());
        EXPECT_EQ(test.game.asked, isSilent ? ASKS_FOR_HIM : "");
        EXPECT_EQ(balance(), 0) << "no chips show that he hasn't got";
    }
    for (const char* guid : {"ann", "bob"}) {
        game->setPlayers({{.guid = guid, .balance = 400, .index = guid[0] == 'a' ? 0U : 1U}});
        game->addPlayerToPlace(game->players().getPlayerByGUID(guid));
    }
    run(1000);
    refuse(3);
    EXPECT_FALSE(popup->isOpen());
    EXPECT_EQ(popup->openings, 3);
}

TEST_F(ReBuyTest, aSilentServerIsAskedAgainOnceItHasToldAnEmptyStack) {
    test.holdBalances(R"({"0":1000})");
    game->isAutoReBuy = true;
    game->autoReBuyAmount = 400;
    for (const double told : {0, 400}) {
        tell(0);
        run(1000);
        test.advance(5000);
        EXPECT_EQ(test.game.asked, ASKS_FOR_HIM);
        run(1000); // another hand is over
        EXPECT_EQ(test.game.asked, "");
        test.game.answer(R"({"player":{"guid":"me","index":2,"balance":)" + std::to_string(told) + "}}");
        EXPECT_EQ(balance(), told);
        EXPECT_EQ(test.game.asked, told > 0 ? "" : asks("400")) << "no next hand may remind him";
        if (told == 0) test.game.answer("{}");
    }
}

TEST_F(ReBuyTest, whoBuysByHandIsAskedAgainWhenItDidNotWork) {
    test.holdBalances(R"({"0":1000})");
    for (const bool isRefused : {true, false}) {
        tell(0);
        run(1000);
        buyIn(400);
        const int openings = popup->openings;
        if (isRefused) {
            test.game.answer("{}", "error");
        } else {
            test.advance(5000);
            EXPECT_EQ(balance(), 400);
            test.game.answer(R"({"player":{"guid":"me","index":2,"balance":0}})");
        }
        EXPECT_EQ(balance(), 0);
        EXPECT_EQ(popup->openings, openings + 1);
        buyIn(500);
        EXPECT_EQ(test.game.asked, asks("500"));
        test.game.answer("{}");
        EXPECT_EQ(balance(), 500);
    }
    EXPECT_EQ(departures, 0);
}

} // namespace
