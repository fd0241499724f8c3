/*
 * Follows a seated player whose stack and wallet are emptied on the server: who is offered the
 * market or a new buy-in, what is paid, and what he reads when the seat is gone. Tests start with
 * sitDownAt(), mostly go on with loseAll(), and then change the wallet, cut the line or free the
 * seat through the dealer. Server state is changed directly, so the client must be told with
 * tellSeat() or tellAccount(), unless the test wants it to learn of the change on reconnecting.
 * The counter of increasePlayerBalance requests shows whether a payment was made twice.
 */
#include "game/flow/ReBuyCommand.h"
#include "game/flow/ResumeSeatCommand.h"
#include "game/popups/BuyInPopup.h"
#include "game/popups/PopupBuyInView.h"
#include "market/window/PopupMarketView.h"
#include "support/TestFlowWindows.h"

using namespace poker;

namespace {

// A player who has lost all his chips at a table, and the market that opens then.
struct EmptyStackTest : TestFlowWindows {
    // Maps the real market view, so that isMarketOpen() can find it among the popups. In the
    // constructor this comes before SetUp() and the test's body.
    EmptyStackTest() {
        session.injector()
            .map<popup::Window<popup::MarketOpening>>()
            .toSingleton<popup::WindowOf<market::PopupMarketView>>();
    }

    // Leaves him with the table's smallest stack and automatic re-buying on. Its ASSERTs end this
    // method alone, hence the ASSERT_NO_FATAL_FAILURE around the calls.
    void sitDownAt(int tableId) {
        setChips(20'000);
        ASSERT_TRUE(enterTable(tableId));
        // The other players may have taken all places, so it waits until one is free.
        ASSERT_TRUE(until([&] { return game()->places().freePlacesCount() > 0; }));
        sitDown(game()->places().getRandomFreePlace()->index());
        ASSERT_TRUE(soon([&] { return popup->isOpen(); }));
        buyIn(game()->table().minDeposit());
        ASSERT_TRUE(soon([&] { return isSitting(); }));
        game()->isAutoReBuy = true;
    }
    // He must have a seat: seatOf() is negative otherwise. The reference is const, which is why
    // tests that set a stack cast it and then call tellSeat().
    const server::Seat& seat() { return dealer().table().seat(dealer().seatOf(*me)); }
    void setChips(double chips) {
        me->chips() = chips;
        session.server->tables->tellAccount(*me);
        session.settle();
    }
    // Between two hands, when nothing asks him any more.
    void loseAll() {
        ASSERT_TRUE(until([&] { return !dealer().table().hand; }));
        const_cast<server::Seat&>(seat()).stack = 0;
        dealer().tellSeat(dealer().seatOf(*me));
        setChips(0);
    }
    // Clears the stored setting and also the flag that sitDownAt() has set on the game that is
    // already built.
    void stopAutoReBuy() {
        session.get<foundation::SettingsManager>()->setSetting(foundation::SettingName::REBUY_ON, false);
        game()->isAutoReBuy = false;
    }
    bool isMarketOpen() { return popups->isPopupShowing<market::PopupMarketView>(); }
};

TEST_F(EmptyStackTest, newChipsBringTheNextHandAtEachTable) {
    // The line stays up, is lost while he has no chips, or is lost while new chips arrive.
    enum Line { KEPT, LOST_BEFORE, LOST_MEANWHILE };
    for (const int tableId : {7, 4, 1}) {
        for (const Line line : {KEPT, LOST_BEFORE, LOST_MEANWHILE}) {
            SCOPED_TRACE(std::to_string(tableId) + ", line " + std::to_string(line));
            ASSERT_NO_FATAL_FAILURE(sitDownAt(tableId));
            ASSERT_NO_FATAL_FAILURE(loseAll());
            const int least = game()->table().minDeposit();
            int& payments = session.server->requests["increasePlayerBalance"];
            payments = 0;
            if (line != KEPT) {
                // Nobody tells the client of these chips, so it learns of them when it is back.
                // The market then has no reason to open.
                if (line == LOST_MEANWHILE) me->chips() = 3 * least;
                ASSERT_TRUE(reconnect());
            }
            EXPECT_EQ(isMarketOpen(), line == LOST_BEFORE);
            if (line != LOST_MEANWHILE) {
                // One chip short of the smallest buy-in must not cause a payment. With 3 * least,
                // one re-buy of least is paid and 2 * least stays in the wallet.
                setChips(least - 1);
                EXPECT_EQ(payments, 0);
                setChips(3 * least);
            }
            EXPECT_TRUE(soon([&] { return seat().stack == least; }));
            EXPECT_TRUE(until([&] { return dealer().table().hand && seat().stack > 0; }));
            EXPECT_EQ(payments, 1);
            EXPECT_EQ(me->chips(), 2 * least);
            popups->closeAll(false);
        }
    }
}

// He may be looking elsewhere: the question waits for him. After a hand it doesn't.
TEST_F(EmptyStackTest, whoGetsChipsBetweenTwoHandsKeepsHisSeatWhileHeThinks) {
    for (const int tableId : {7, 4}) {
        SCOPED_TRACE(tableId);
        ASSERT_NO_FATAL_FAILURE(sitDownAt(tableId));
        ASSERT_NO_FATAL_FAILURE(loseAll());
        stopAutoReBuy();
        const int least = game()->table().minDeposit();
        setChips(3 * least);
        ASSERT_TRUE(soon([&] { return popup->isOpen(); }));
        // With neither an expiry nor a countdown the question can't cost him the seat while he is
        // away from the screen. It must come back in the same form after the reconnect.
        EXPECT_FALSE(popup->opening.closeAfterExpires || popup->opening.hasCountdown);
        ASSERT_TRUE(reconnect());
        ASSERT_TRUE(soon([&] { return popup->isOpen(); }));
        EXPECT_FALSE(popup->opening.closeAfterExpires || popup->opening.hasCountdown);
        buyIn(least);
        EXPECT_TRUE(until([&] { return dealer().table().hand && seat().stack > 0; }));
    }
}

// The server has taken the payment, but the line is lost with its answer, and he comes back in the next hand.
TEST_F(EmptyStackTest, aWishForMoreChipsIsPaidOnce) {
    ASSERT_NO_FATAL_FAILURE(sitDownAt(7));
    stopAutoReBuy();
    ASSERT_TRUE(until([&] { return !dealer().table().hand; }));
    const_cast<server::Seat&>(seat()).stack = 0;
    dealer().tellSeat(dealer().seatOf(*me));
    session.settle();
    // The wish belongs to the game model and is carried over to the one built after the reconnect.
    // If it were still pending there, it would be paid again after the hand.
    const double wish = game()->delayReBuyAmount = 2 * game()->table().minDeposit();
    int& payments = session.server->requests["increasePlayerBalance"];
    payments = 0;
    session.server->play({.method = "increasePlayerBalance", .isLost = true});
    session.commands().run<game::ReBuyCommand>(game());
    ASSERT_TRUE(until([&] { return dealer().table().hand && seat().stack > 0; }));
    ASSERT_TRUE(reconnect());
    EXPECT_EQ(game()->mePokerPlayerBalance(), seat().stack);
    bool isOver = false;
    // Registered after the reconnect, because the old game model has been replaced.
    game()->listen(game::PokerGameModel::END_GAME, unowned([&] { isOver = true; }));
    ASSERT_TRUE(until([&] { return isOver; }));
    session.advance(1000);
    session.settle();
    // A stack below the wish leaves room for another payment, so the single one counted below
    // proves that the wish is settled.
    EXPECT_LT(seat().stack, wish);
    EXPECT_EQ(payments, 1);
}

// Occupies the screen, so that the market has to wait behind it.
struct SomethingToRead final : popup::AbstractPopup {};

TEST_F(EmptyStackTest, aMarketThatWaitedWhenTheLineWasLostIsThatOfTheNewTable) {
    ASSERT_NO_FATAL_FAILURE(sitDownAt(7));
    ASSERT_NO_FATAL_FAILURE(loseAll());
    popups->showPopup<SomethingToRead>();
    session.commands().run<game::ResumeSeatCommand>(game());
    EXPECT_FALSE(isMarketOpen());
    ASSERT_TRUE(reconnect());
    session.settle();
    EXPECT_TRUE(isMarketOpen());
    // The popup in front and the market that waited for the old table are both gone. The one left
    // belongs to the new table, as it closes with that seat.
    EXPECT_EQ(popups->popupsCount(), 1U);
    EXPECT_FALSE(popups->getPopup<market::PopupMarketView>()->touchable()) << "it has only just come";
    dealer().leave(*me);
    EXPECT_TRUE(soon([&] { return !isMarketOpen(); }));
}

TEST_F(EmptyStackTest, theMarketGoesWithTheSeatUnlessThePlayerHasOpenedIt) {
    foundation::LocaleUtil::getInstance()->setStringByTag("Errors.seatGone", "seatGone");
    const auto market = session.get<popup::Window<popup::MarketOpening>>();
    for (const bool isHisOwn : {false, true}) {
        ASSERT_NO_FATAL_FAILURE(sitDownAt(7));
        ASSERT_NO_FATAL_FAILURE(loseAll());
        ASSERT_TRUE(reconnect());
        ASSERT_TRUE(isMarketOpen());
        // Opening it while it already shows makes it his own, and it then outlasts the seat. He is
        // told of the loss in both cases.
        if (isHisOwn) market->open();
        session.prompts->shown.clear();
        dealer().leave(*me);
        ASSERT_TRUE(soon([&] { return !isSitting(); }));
        EXPECT_EQ(isMarketOpen(), isHisOwn);
        EXPECT_EQ(session.prompts->shown, std::vector<std::string>{"seatGone"});
        popups->closeAll(false);
    }
    ASSERT_NO_FATAL_FAILURE(sitDownAt(7));
    ASSERT_NO_FATAL_FAILURE(loseAll());
    session.prompts->shown.clear();
    session.bus().raise(table::GameEvent::ON_LEAVE_PLACE, game());
    ASSERT_TRUE(soon([&] { return !game()->mePokerPlayer(); }));
    EXPECT_TRUE(session.prompts->shown.empty()) << "he has got up himself";
}

// All-in, he keeps the seat until the hand is over, and the line is lost meanwhile.
TEST_F(EmptyStackTest, whoHasGotUpHimselfHasNotLostHisSeat) {
    foundation::LocaleUtil::getInstance()->setStringByTag("Errors.seatGone", "seatGone");
    // Plays one all-in hand in which he gets up, and returns whether he lost it: his chip comes
    // back to the wallet if he wins. It uses EXPECT because ASSERT can't stand in a function that
    // returns a value. The request is a copy, so a repetition starts from the same script.
    const auto losesHand = [this](server::Script request) {
        EXPECT_NO_FATAL_FAILURE(sitDownAt(7));
        EXPECT_TRUE(until([&] { return !dealer().table().hand; }));
        const_cast<server::Seat&>(seat()).stack = 1; // for the blind
        // Before he has heard of the new hand.
        EXPECT_TRUE(until([&] { return dealer().table().hand.has_value(); }));
        request.method = "validateFreePlayer";
        session.server->play(request);
        session.bus().raise(table::GameEvent::ON_LEAVE_PLACE, game());
        session.settle();
        EXPECT_TRUE(reconnect());
        EXPECT_TRUE(isSitting());
        const double chips = me->chips();
        EXPECT_TRUE(until([&] { return !isSitting(); }));
        EXPECT_TRUE(session.prompts->shown.empty());
        return me->chips() == chips;
    };
    for (const server::Script& request : {server::Script{}, {.isLost = true}, {.isDropped = true}}) {
        SCOPED_TRACE(request.isLost ? "no answer" : request.isDropped ? "not heard" : "answered");
        // Repeats until he loses a hand. HasFailure() keeps a broken run from looping for ever.
        while (!losesHand(request) && !HasFailure()) {
        }
    }
}

// At a table for two, where no next hand begins.
TEST_F(EmptyStackTest, whoCouldNotGetUpIsToldWhenHeLosesHisSeatLater) {
    foundation::LocaleUtil::getInstance()->setStringByTag("Errors.seatGone", "seatGone");
    ASSERT_NO_FATAL_FAILURE(sitDownAt(7));
    ASSERT_NO_FATAL_FAILURE(loseAll());
    // The refusal leaves him in the seat. His wish to get up must be forgotten with it, or the
    // later loss would pass without a word.
    session.server->play({.method = "validateFreePlayer", .isFailed = true});
    session.bus().raise(table::GameEvent::ON_LEAVE_PLACE, game());
    session.settle();
    dealer().tellSeat(dealer().seatOf(*me));
    ASSERT_TRUE(soon([&] { return isSitting(); }));
    session.prompts->shown.clear();
    dealer().leave(*me);
    ASSERT_TRUE(soon([&] { return !isSitting(); }));
    EXPECT_EQ(session.prompts->shown, std::vector<std::string>{"seatGone"});
}

// The market that he has opened from the question for his buy-in hides the countdown.
TEST_F(EmptyStackTest, whoLooksForChipsTooLongReadsOnceThatHisSeatIsGone) {
    foundation::LocaleUtil::getInstance()->setStringByTag("Errors.seatGone", "seatGone");
    enum End { EXPIRED, EXPIRED_BEHIND_THE_MARKET, FREED_BY_THE_SERVER };
    for (const End end : {EXPIRED, EXPIRED_BEHIND_THE_MARKET, FREED_BY_THE_SERVER}) {
        SCOPED_TRACE(end);
        ASSERT_NO_FATAL_FAILURE(sitDownAt(7));
        stopAutoReBuy();
        ASSERT_NO_FATAL_FAILURE(loseAll());
        const auto windows = session.injector().create<game::BuyInPopup>();
        // Replaces the fixture's popup with the real windows, as the countdown is theirs. It is
        // put back at the end of the round because sitDownAt() waits for the fixture's.
        session.injector().map<game::IBuyInPopup>().toValue(windows);
        session.prompts->shown.clear();
        session.commands().run<game::ReBuyCommand>(game());
        const auto question = popups->getPopup<game::PopupBuyInView>();
        ASSERT_TRUE(question);
        if (end == EXPIRED_BEHIND_THE_MARKET)
            question->raise(game::PopupBuyInView::ON_BUTTON_ACTION_TRIGGERED);
        EXPECT_EQ(isMarketOpen(), end == EXPIRED_BEHIND_THE_MARKET);
        if (end == FREED_BY_THE_SERVER) dealer().leave(*me);
        // Longer than the question's countdown. In the third case the seat has already gone, and
        // the time must not bring a second message.
        session.advance(16'000);
        ASSERT_TRUE(soon([&] { return !game()->mePokerPlayer(); }));
        EXPECT_FALSE(popups->isPopupShowing<game::PopupBuyInView>());
        EXPECT_EQ(session.prompts->shown, std::vector<std::string>{"seatGone"});

        int& payments = session.server->requests["increasePlayerBalance"];
        payments = 0;
        // The seat is gone, so the new chips must stay in the wallet: no payment, no further
        // message, and no window but the market he opened himself.
        setChips(20'000); // bought too late
        EXPECT_EQ(isMarketOpen(), end == EXPIRED_BEHIND_THE_MARKET);
        EXPECT_EQ(popups->popupsCount(), isMarketOpen() ? 1U : 0U);
        EXPECT_EQ(payments, 0);
        EXPECT_EQ(session.prompts->shown.size(), 1U);
        popups->closeAll(false);
        session.injector().map<game::IBuyInPopup>().toValue(popup);
    }
}

} // namespace
