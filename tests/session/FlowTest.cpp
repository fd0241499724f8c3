/*
 * Walks a player through whole journeys (lobby, table, seat, lobby) and interrupts them at every
 * kind of step with silence, refusals, lost lines, logouts and restarts. The fixture's counters
 * and lists are the evidence: asked holds the requests, lobbies and returns count arrivals,
 * isCovered tells that he is on his way, and prompts->shown what he was told. Scripts change the
 * server's answers, and cutAt names the requests at which the line is cut. The server's tables say
 * where he really sits, and the client has to agree in the end. soon() waits for messages, while
 * until() lets the test's clock run as well.
 */
#include "connection/ServerEvent.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "game/flow/EntryGamePointData.h"
#include "game/flow/SeatCommands.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "session/steps/ServerDisconnectCommand.h"
#include "social/SocialEvent.h"
#include "support/TestFlows.h"
#include "support/TestStage.h"

using namespace poker;
using foundation::ApplicationEvent;
using table::EnterGameTablePayload;
using table::GameEvent;
using Names = std::vector<std::string>;

namespace {

struct FlowTest : TestFlows {
    // The program ends without a word, and starts again.
    void restart() {
        // Without a logout the server doesn't learn that he has gone, so it keeps his seat for the
        // next start. The game must exist: it is forgotten first and then destroyed, with old
        // holding it in between, before start() signs him in afresh.
        session.commands().run<session::ServerDisconnectCommand>(payload(true).withName("isWithoutLogout"));
        const auto old = game();
        session.get<game::CurrentGame>()->forget(*old);
        old->destroy();
        start();
    }
};

const Names LOADING{"getCurrentGame", "getTablePlayers", "getGamePots"};

TEST_F(FlowTest, fromPlayNowToASeatAndHomeAgain) {
    playNow();
    EXPECT_TRUE(isCovered);
    // Ignored while the first is under way. The list of requests below would hold
    // takeActiveTablePlayer twice otherwise.
    playNow(); // one at a time
    ASSERT_TRUE(soon([&] { return popup->isOpen() && asked.size() == 6; }));
    EXPECT_FALSE(isCovered);
    EXPECT_EQ(std::exchange(asked, {}), (Names{"takeActiveTablePlayer", "getCurrentGame", "getTablePlayers",
                                               "getGamePots", "getPlayerByGuid", "reservePlayer"}));
    const double chips = me->chips();
    const double stack = 2 * game()->table().minDeposit();
    buyIn(stack);
    ASSERT_TRUE(soon([&] { return isSitting(); }));
    EXPECT_EQ(std::exchange(asked, {}), Names{"takePlayer"});
    // The stack comes out of the wallet when the place is taken.
    EXPECT_EQ(me->chips(), chips - stack);

    // Another table: the old seat is free.
    const int old = game()->table().id();
    ASSERT_TRUE(enterTable(old + 9));
    // validateFreePlayer gives the old seat back. It comes before the new table is loaded, so he
    // never holds two seats.
    EXPECT_EQ(std::exchange(asked, {}), (Names{"getTableByTableId", "validateFreePlayer", "getCurrentGame",
                                               "getTablePlayers", "getGamePots"}));
    EXPECT_LT(session.server->tables->byId(old).seatOf(*me), 0);

    // Nobody goes home while he is on his way.
    enter(EnterGameTablePayload::withTableID(old));
    // Ignored, because an entry is running: he arrives at the table, and lobbies stays at 1.
    session.bus().raise(ApplicationEvent::LEAVE_GAME);
    ASSERT_TRUE(soon([&] { return entry->isResolved() && !isCovered; }));
    EXPECT_EQ(game()->table().id(), old);
    EXPECT_EQ(lobbies, 1);
    asked.clear();

    // Declined, refused, and then taken.
    const int place = game()->places().getRandomFreePlace()->index();
    sitDown(place);
    ASSERT_TRUE(soon([&] { return popup->isOpen() && game()->mePokerPlayer(); }));
    // A second press on the same place while the question is open must not reserve it again. The
    // amount of 0 then declines, and the seat is given back.
    sitDown(place);
    buyIn(0);
    ASSERT_TRUE(soon([&] { return !game()->mePokerPlayer() && asked.size() == 3; }));
    EXPECT_EQ(std::exchange(asked, {}), (Names{"reservePlayer", "validateFreePlayer", "validateFreePlayer"}));
    // The script serves one request, so the first round is refused with a message and the second
    // gets the seat.
    session.server->play({.method = "takePlayer", .isFailed = true});
    for (const bool isRefused : {true, false}) {
        session.prompts->shown.clear();
        sitDown(place);
        ASSERT_TRUE(soon([&] { return popup->isOpen(); }));
        buyIn(game()->table().minDeposit());
        ASSERT_TRUE(soon([&] { return isSitting() || !session.prompts->shown.empty(); }));
        EXPECT_EQ(isSitting(), !isRefused);
    }

    session.bus().raise(ApplicationEvent::LEAVE_GAME);
    EXPECT_TRUE(isCovered);
    // On the way home a new entry is ignored too. He has to reach the lobby, with no table left
    // that knows him.
    playNow(); // nor does he turn back
    ASSERT_TRUE(soon([&] { return lobbies == 2 && !isCovered; }));
    EXPECT_FALSE(game());
    EXPECT_EQ(session.server->tables->of(*me), nullptr);
    EXPECT_EQ(session.loop.uncaught, Names());
}

// What becomes of the player when each step of the way meets each trouble.
TEST_F(FlowTest, anEntryEndsAtATableOrInTheLobbyWhateverHappens) {
    enum Trouble { SILENCE, FAILURE, NONSENSE, LOSS, LOGOUT };
    for (const bool isAtTable : {false, true}) {
        for (const char* method : {"getTableByTableId", "validateFreePlayer", "getCurrentGame",
                                   "getTablePlayers", "getGamePots"}) {
            const bool isOnlyThere = method == std::string("validateFreePlayer");
            const bool isTheSameThere = method[0] == 'g' && method != std::string("getTableByTableId");
            // From the lobby there is no seat to free, and at a table the three loading requests
            // would repeat what the lobby has shown. That leaves four methods from the lobby and
            // two at a table, each with five troubles: 30 journeys. The names are compared as
            // std::string because two const char* would compare addresses.
            if (isAtTable ? isTheSameThere : isOnlyThere) continue;
            for (const Trouble trouble : {SILENCE, FAILURE, NONSENSE, LOSS, LOGOUT}) {
                SCOPED_TRACE(std::string(method) + " " + std::to_string(trouble) +
                             (isAtTable ? " at a table" : ""));
                if (isAtTable) {
                    ASSERT_TRUE(enterTable(1));
                    sitDown(game()->places().getRandomFreePlace()->index());
                    ASSERT_TRUE(soon([&] { return popup->isOpen(); }));
                    buyIn(game()->table().minDeposit());
                    ASSERT_TRUE(soon([&] { return isSitting(); }));
                    session.settle();
                }
                const bool isCutOff = trouble == LOSS || trouble == LOGOUT;
                // Four bad answers use up all the tries of a request. A cut-off needs a single
                // held one, as the requests on the next connection are to be answered.
                server::Script script{.method = method, .times = isCutOff ? 1 : 4};
                script.isDropped = trouble == SILENCE;
                script.isFailed = trouble == FAILURE;
                script.isHeld = isCutOff;
                // Valid JSON with the wrong type under each key, so that one body does for the
                // different methods.
                if (trouble == NONSENSE)
                    script.body = parseJson(R"({"table":[3],"game":7,"players":"x","tablePots":{}})");
                session.server->play(script);
                const int lobbiesBefore = lobbies;
                asked.clear();
                session.prompts->shown.clear();
                enter(EnterGameTablePayload::withTableID(10));
                // The line may be cut only after the request is out, or the trouble would strike
                // an earlier step.
                ASSERT_TRUE(
                    soon([&] { return std::find(asked.begin(), asked.end(), method) != asked.end(); }));
                if (trouble == LOSS) {
                    ASSERT_TRUE(reconnect());
                } else if (trouble == LOGOUT) {
                    session.bus().raise(social::SocialEvent::ON_USER_LOGOUT);
                    ASSERT_TRUE(soon([&] { return panels > 0; }));
                    EXPECT_FALSE(isCovered);
                    EXPECT_FALSE(game());
                    panels = 0;
                    // Signs the next player in, as the checks below need somebody who can enter a
                    // table.
                    session.get<social::SocialService>()->auth("LOCAL");
                }
                // The way is over when the cover is gone and he is either at a table or once more
                // in the lobby.
                ASSERT_TRUE(until([&] { return !isCovered && (game() || lobbies > lobbiesBefore); }));
                // Not all four answers need have been used, and the rest would spoil the entries
                // below.
                session.server->clearScripts();
                const bool isThere = game() && game()->table().id() == 10;
                // He is told once when he doesn't get to table 10. If he gets there, or has logged
                // out himself, there is nothing to tell.
                EXPECT_EQ(session.prompts->shown.size(), isThere || trouble == LOGOUT ? 0u : 1u);
                if (game()) {
                    // It hears of what happens there.
                    ASSERT_TRUE(game()->isGameValid());
                    const int place = game()->places().getRandomFreePlace()->index();
                    auto& table = dealer();
                    // Reserves a place on the server's side alone. The client can learn of it only
                    // by a push, which proves that the game shown is still subscribed to its
                    // table.
                    if (!game()->mePokerPlayer()) table.reserve(place, *me);
                    ASSERT_TRUE(soon([&] { return static_cast<bool>(game()->mePokerPlayer()); }));
                }
                popup->close();
                ASSERT_TRUE(enterTable(19)) << "the next way is free";
                session.bus().raise(ApplicationEvent::LEAVE_GAME);
                ASSERT_TRUE(soon([&] { return !isCovered && !game(); }));
            }
        }
    }
    EXPECT_EQ(session.loop.uncaught, Names());
}

TEST_F(FlowTest, aLogoutClosesTheWayToATableUntilTheNextPlayerIsIn) {
    const int before = panels;
    session.bus().raise(social::SocialEvent::ON_USER_LOGOUT);
    ASSERT_TRUE(waitFor(panels, before + 1));
    // Ignored after the logout, so the cover never comes. Once the next player is in, the same
    // entry works.
    enter(EnterGameTablePayload::withTableID(1));
    EXPECT_FALSE(isCovered);
    session.get<social::SocialService>()->auth("LOCAL");
    ASSERT_TRUE(waitFor(lobbies, 2));
    EXPECT_TRUE(enterTable(1));
}

TEST_F(FlowTest, aWayThatFailsBeforeItBeginsLeavesTheNextOneFree) {
    // Fails the first time the windows are closed. The flag is cleared before the throw, so the
    // second entry passes if the failed one has released its hold on the way.
    struct Windows final : Object, popup::IPopupManager {
        void closeAll(bool) override {
            if (std::exchange(isFaulty, false)) throw Error("It can't be closed");
        }
        void clearPool() override {}
        bool isFaulty = true;
    };
    session.injector().map<popup::IPopupManager>().toValue(make<Windows>());
    EXPECT_THROW(enterTable(1), Error);
    EXPECT_TRUE(enterTable(1));
}

TEST_F(FlowTest, nothingRemainsOfAClosedTable) {
    // Weak, so that the list itself doesn't keep the games alive.
    std::vector<Weak<game::PokerGameModel>> games;
    for (const int id : {1, 10, 1, 19, 10}) {
        ASSERT_TRUE(enterTable(id));
        sitDown(game()->places().getRandomFreePlace()->index());
        ASSERT_TRUE(soon([&] { return popup->isOpen(); }));
        games.push_back(Weak<game::PokerGameModel>(game().get()));
    }
    session.advance(31'000); // timers that nobody needs any more
    // Of the five games the last is open, and the fourth may still be held by a listener until
    // another of its kind ends. The first three have to be gone.
    games.resize(3);         // a listener that has ended goes with the next of its kind
    for (const auto& closed : games)
        EXPECT_FALSE(closed);
}

TEST_F(FlowTest, aTableThatIsNotFoundOrCannotBeShownLeavesThePlayerWhereHeIs) {
    ASSERT_TRUE(enterTable(1));
    const auto old = game();
    // A proper answer for table 10, but with six places, which the client can't show. The empty
    // answer stands for a table that isn't found.
    const Json sixSeats =
        parseJson(R"({"table":{"id":10,"pokerType":"HOLDEM","gameType":"REGULAR","placesCount":6}})");
    for (const Json& answer : {Json::object(), sixSeats}) {
        session.prompts->shown.clear();
        session.server->play({.method = "getTableByTableId", .times = 3, .body = answer});
        enter(EnterGameTablePayload::withTableID(10));
        ASSERT_TRUE(soon([&] { return entry->isRejected(); }));
        // The same object as before: the new table is judged before the old one is given up.
        EXPECT_EQ(game(), old);
        EXPECT_EQ(lobbies, 1);
        EXPECT_EQ(session.prompts->shown.size(), 1u);
        EXPECT_FALSE(isCovered);
    }
}

TEST_F(FlowTest, aLostConnectionLeadsBackToTheSeat) {
    playNow();
    ASSERT_TRUE(soon([&] { return popup->isOpen(); }));
    const int tableId = game()->table().id();
    // Loses the line and checks that he is back at the same table with a place. The ASSERT leaves
    // the lambda alone, so its callers check for a fatal failure.
    const auto loseConnection = [&] {
        EXPECT_TRUE(reconnect());
        ASSERT_TRUE(game() && game()->mePokerPlayer());
        EXPECT_EQ(game()->table().id(), tableId);
    };
    ASSERT_NO_FATAL_FAILURE(loseConnection());
    ASSERT_TRUE(soon([&] { return popup->isOpen(); })) << "he hasn't declined";
    const int openings = popup->openings;
    // The question is already open again. Neither a new press nor the restoring of his reserved
    // place may open a second one.
    sitDown(game()->places().getRandomFreePlace()->index());
    session.bus().raise(
        GameEvent::ON_RESTORE_RESERVED_PLACE,
        game::TakePlace{.placeIndex = game()->mePokerPlayer()->index(), .pokerGameModel = game()});
    EXPECT_EQ(popup->openings, openings) << "one question at a time";
    buyIn(game()->table().minDeposit());
    ASSERT_TRUE(soon([&] { return isSitting(); }));

    const auto isDealtIn = [&] {
        if (!dealer().table().hand || !game()->mePokerPlayer()) return false;
        const auto& cards = game()->mePokerPlayer()->cards();
        return !cards.empty() && cards.front() >= 0; // they lie closed until he learns them
    };
    ASSERT_TRUE(until(isDealtIn));
    const auto cards = game()->mePokerPlayer()->cards();
    const int place = game()->mePokerPlayer()->index();
    // Amounts that nothing else sets, so finding them after the reconnect proves that they were
    // carried from the old game model to the new one.
    game()->delayReBuyAmount = 777;
    game()->autoReBuyAmount = 888;
    ASSERT_NO_FATAL_FAILURE(loseConnection());
    EXPECT_EQ(game()->mePokerPlayer()->index(), place);
    EXPECT_EQ(game()->mePokerPlayer()->cards(), cards);
    EXPECT_EQ(game()->delayReBuyAmount, 777);
    EXPECT_EQ(game()->autoReBuyAmount, 888);
    EXPECT_EQ(lobbies, 1);

    // A fresh start leads to the table as well, because the server still has him there. lobbies
    // stays at 1: he doesn't pass through the lobby.
    restart();
    ASSERT_TRUE(soon([&] { return game() && game()->mePokerPlayer(); }));
    EXPECT_EQ(game()->table().id(), tableId);
    EXPECT_EQ(lobbies, 1);
}

// Lost again at each step of the way back, and once more on the next.
TEST_F(FlowTest, isWhereTheServerHasHimHoweverOftenTheLineIsLost) {
    // The requests of the way back in the order in which they come, with the subscription to the
    // table between them.
    const Names steps{"validateRegistrationSitNGo",
                      "getTableByGUID",
                      SUBSCRIPTION,
                      "getCurrentGame",
                      "getTablePlayers",
                      "getGamePots",
                      "getPlayerByGuid"};
    ASSERT_NO_FATAL_FAILURE(takeSeat());
    const int tableId = game()->table().id();
    int back = 0;
    // Looks at returns beyond the last known number, as he may have been sitting at this table
    // before the line was lost.
    const auto isBack = [&] {
        return returns > back && !isCovered && isSitting() && game()->table().id() == tableId;
    };
    session.prompts->shown.clear();
    for (std::size_t i = 0; i < steps.size(); ++i) {
        // The last step is followed by the first, since another loss starts the way back from its
        // beginning.
        const std::string& next = steps[(i + 1) % steps.size()];
        // Cut twice at the same step and once at the one after it, so the way back is begun four
        // times before it succeeds.
        cutAt = {steps[i], steps[i], next};
        ASSERT_TRUE(reconnect() && isBack()) << steps[i];
        cutAt = {steps[i], next};
        back = returns;
        restart();
        ASSERT_TRUE(soon(isBack)) << steps[i] << " after a start";
    }
    // The server is silent for less time than the keep-alive needs to give it up.
    for (const char* step : {"getTableByGUID", "getCurrentGame"}) {
        // Three silent tries leave the last of four, which is answered. He must come back with no
        // message and no detour.
        session.server->play({.method = step, .times = 3, .isDropped = true});
        back = returns;
        session.bus().raise(connection::ServerEvent::INVALID_SESSION);
        ASSERT_TRUE(until(isBack)) << step;
    }
    EXPECT_TRUE(cutAt.empty());
    // However often the line was lost, he has read nothing about it.
    EXPECT_EQ(session.prompts->shown, Names());
    EXPECT_EQ(session.loop.uncaught, Names());
}

TEST_F(FlowTest, aTableThatCannotBeShownAnyMoreLeadsToTheLobby) {
    for (const bool hasLostItAtTheStart : {false, true}) {
        ASSERT_NO_FATAL_FAILURE(takeSeat());
        // All four tries fail, so the table can't be shown and the way back has to end in the
        // lobby.
        session.server->play({.method = "getTablePlayers", .times = 4, .isFailed = true});
        int before = lobbies;
        if (hasLostItAtTheStart) {
            cutAt = {"getTableByGUID"};
            restart();
            // A start whose line is cut shows the lobby first. With lobbies at 1 the test
            // therefore waits for 3 and not for 2.
            ++before; // while he waits
        } else {
            session.bus().raise(connection::ServerEvent::INVALID_SESSION);
        }
        ASSERT_TRUE(waitFor(lobbies, before + 1));
        EXPECT_TRUE(soon([&] { return !isCovered && !game(); }));
    }
}

TEST_F(FlowTest, aSeatThatHeLeftOverADeadLineIsFreeOnceHeIsBack) {
    enum Goal { LOBBY, TABLE, STANDING };
    for (const Goal goal : {LOBBY, TABLE, STANDING}) {
        SCOPED_TRACE(goal);
        ASSERT_NO_FATAL_FAILURE(takeSeat());
        const int left = game()->table().id();
        // Both the request that he sends on leaving and its first repetition are lost. The server
        // still has him in the seat while the client believes that he has left.
        session.server->play({.method = "validateFreePlayer", .times = 2, .isDropped = true});
        asked.clear();
        if (goal == LOBBY) session.bus().raise(ApplicationEvent::LEAVE_GAME);
        if (goal == TABLE) enter(EnterGameTablePayload::withTableID(left + 9));
        if (goal == STANDING) session.bus().raise(GameEvent::ON_LEAVE_PLACE, game());
        ASSERT_TRUE(soon([&] { return !asked.empty() && asked.back() == "validateFreePlayer"; }));
        // The line is cut again at the very request that is to free the seat, so the wish to leave
        // has to survive two losses.
        cutAt = {"validateFreePlayer"};
        ASSERT_TRUE(reconnect());
        EXPECT_TRUE(cutAt.empty());
        EXPECT_LT(session.server->tables->byId(left).seatOf(*me), 0);
        // He stays at the table only if he merely got up. One who was on his way to another table
        // ends in the lobby too, as that entry isn't taken up again.
        EXPECT_EQ(game() ? game()->table().id() : 0, goal == STANDING ? left : 0);
        if (game()) session.bus().raise(ApplicationEvent::LEAVE_GAME);
        ASSERT_TRUE(soon([&] { return !game() && !isCovered; }));
    }
}

TEST_F(FlowTest, isLedBackToASeatThatHeLeftOnlyIfNobodyFreesIt) {
    const struct {
        const char* name;
        server::Script leaving, back;
        bool isKept;
    } cases[] = {
        {"silent for a while", {.isDropped = true}, {.times = 3, .isDropped = true}, false},
        {"refused, as the seat is free already", {.isLost = true}, {.times = 4, .isFailed = true}, false},
        {"silent", {.isDropped = true}, {.times = 4, .isDropped = true}, true},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        ASSERT_NO_FATAL_FAILURE(takeSeat());
        const int left = game()->table().id();
        // Played in this order because the scripts of a method are used up one after the other.
        for (server::Script script : {row.leaving, row.back}) {
            script.method = "validateFreePlayer";
            session.server->play(script);
        }
        asked.clear();
        row.isKept ? session.bus().raise(GameEvent::ON_LEAVE_PLACE, game())
                   : session.bus().raise(ApplicationEvent::LEAVE_GAME);
        ASSERT_TRUE(soon([&] { return !asked.empty() && asked.back() == "validateFreePlayer"; }));
        const int back = returns;
        session.bus().raise(connection::ServerEvent::INVALID_SESSION);
        ASSERT_TRUE(until([&] { return returns > back && !isCovered; }));
        // The server and the client must agree: either both have him in the seat or neither has.
        EXPECT_EQ(session.server->tables->byId(left).seatOf(*me) >= 0, row.isKept);
        EXPECT_EQ(isSitting(), row.isKept);
        EXPECT_FALSE(game() && game()->hasGotUp) << "he would not hear that he loses the seat";
        if (game()) session.bus().raise(ApplicationEvent::LEAVE_GAME);
        ASSERT_TRUE(soon([&] { return !game() && !isCovered; }));
    }
}

// The answer to his standing up was lost, or is late.
TEST_F(FlowTest, keepsTheSeatThatHeHasTakenAgain) {
    ASSERT_NO_FATAL_FAILURE(takeSeat());
    // The server frees the seat, but he doesn't hear of it, so the wish to leave stays open on the
    // client. If it were still sent after the reconnect, it would cost him the seat that he takes
    // next.
    session.server->play({.method = "validateFreePlayer", .isLost = true});
    session.bus().raise(GameEvent::ON_LEAVE_PLACE, game());
    // Watches the dealer and not the client, which has no answer to go by.
    ASSERT_TRUE(soon([&] { return dealer().seatOf(*me) < 0; }));
    sitDown(game()->places().getRandomFreePlace()->index());
    ASSERT_TRUE(soon([&] { return popup->isOpen(); }));
    buyIn(game()->table().minDeposit());
    ASSERT_TRUE(soon([&] { return isSitting(); }));
    ASSERT_TRUE(reconnect());
    EXPECT_TRUE(isSitting());
}

// He has pressed "Play", and nobody has answered. The server may still keep the seat for him.
TEST_F(FlowTest, isAskedAgainOrToldThatHeCouldNotSitDown) {
    foundation::LocaleUtil::getInstance()->setStringByTag("Errors.errorTakePlace", "errorTakePlace");
    ASSERT_TRUE(enterTable(1));
    // In the first round the reservation lasts, and he is asked again without a message. In the
    // second it is gone, and he reads that he couldn't sit down.
    for (const bool isKept : {true, false}) {
        sitDown(game()->places().getRandomFreePlace()->index());
        ASSERT_TRUE(soon([&] { return popup->isOpen() && game()->mePokerPlayer(); }));
        session.server->play({.method = "takePlayer", .isDropped = true});
        asked.clear();
        buyIn(game()->table().minDeposit());
        ASSERT_TRUE(soon([&] { return !asked.empty(); }));
        const int back = returns;
        session.bus().raise(connection::ServerEvent::INVALID_SESSION);
        // Done while the line is down, so he can find out only when he is back.
        if (!isKept) dealer().leave(*me);
        ASSERT_TRUE(soon([&] { return returns > back && !isCovered; }));
        EXPECT_EQ(session.prompts->shown, isKept ? Names() : Names{"errorTakePlace"});
        EXPECT_EQ(popup->isOpen(), isKept);
        // Declines the question if it is open, so that the next round begins without a seat.
        buyIn(0);
        ASSERT_TRUE(soon([&] { return !game()->mePokerPlayer(); }));
        session.settle(); // until the command that took the seat has ended, too
    }
}

// As after a crash of the server. The line is lost once more on the way back.
TEST_F(FlowTest, isToldOnceThatHisSeatIsGoneAndHisChipsAreBack) {
    // Gives the tags texts that are easy to compare; tourneyGone is there to show if the wrong
    // message were chosen.
    for (const char* text : {"seatGone", "tourneyGone", "chipsAreBack"})
        foundation::LocaleUtil::getInstance()->setStringByTag(std::string("Errors.") + text, text);
    const auto& wallet = session.get<player::UserApplicationModel>()->currencies();
    for (const char* step : {"validateRegistrationSitNGo", "getTableByTableId", "getTablePlayers"}) {
        playNow();
        ASSERT_TRUE(soon([&] { return popup->isOpen(); })) << step;
        buyIn(game()->table().minDeposit());
        // Waits for the client's wallet too, so that the purchase has reached it before the line
        // is cut.
        ASSERT_TRUE(soon([&] { return isSitting() && wallet.amountOf(0) == me->chips(); })) << step;
        session.prompts->shown.clear();
        const int back = returns;
        session.bus().raise(connection::ServerEvent::INVALID_SESSION);
        // Frees the seat while he is away, which also pays the stack back into his wallet.
        dealer().leave(*me);
        cutAt = {step};
        ASSERT_TRUE(soon([&] { return returns > back && !isCovered; })) << step;
        EXPECT_TRUE(cutAt.empty());
        // A further loss after the message must not repeat it: shown still holds the one text.
        ASSERT_TRUE(reconnect());
        EXPECT_EQ(session.prompts->shown, Names{"seatGone. chipsAreBack"}) << step;
        session.bus().raise(ApplicationEvent::LEAVE_GAME);
        ASSERT_TRUE(soon([&] { return !game() && !isCovered; })) << step;
    }
}

TEST_F(FlowTest, aPlayerPausesBuysChipsAndGetsUp) {
    session.server->tables->pace = 0.1;
    const double chips = me->chips();
    playNow();
    ASSERT_TRUE(soon([&] { return popup->isOpen() && !isCovered; }));
    const int least = game()->table().minDeposit();
    buyIn(least);
    ASSERT_TRUE(soon([&] { return isSitting(); }));
    // With automatic re-buying off, the empty stack has to bring up the question.
    game()->isAutoReBuy = false;
    server::Dealer& table = dealer();
    const int place = table.seatOf(*me);
    const server::Seat& seat = table.table().seat(place);
    asked.clear();

    session.commands().run<game::MovePlayerAwayCommand>(game());
    // Away, he keeps the seat but is left out of the next hand. His stack therefore changes only
    // by what the test does to it.
    ASSERT_TRUE(until([&] {
        const auto& hand = table.table().hand;
        return game()->mePokerPlayer()->isAway() && hand && !hand->place(place).isDealtIn;
    }));
    const_cast<server::Seat&>(seat).stack = 0; // as if he had lost it
    table.tellSeat(place);
    ASSERT_TRUE(until([&] { return popup->isOpen(); }));
    buyIn(least);
    ASSERT_TRUE(soon([&] { return seat.stack == least; }));
    // The stack is raised to this amount, not by it: from least to 2 * least, at the cost of one
    // more least.
    game()->delayReBuyAmount = 2 * least;
    ASSERT_TRUE(until([&] { return seat.stack == 2 * least; }));
    session.commands().run<game::MovePlayerBackCommand>(game());
    ASSERT_TRUE(soon([&] { return !game()->mePokerPlayer()->isAway(); }));

    session.bus().raise(GameEvent::ON_LEAVE_PLACE, game());
    ASSERT_TRUE(soon([&] { return !game()->mePokerPlayer(); }));
    EXPECT_LT(table.seatOf(*me), 0);
    // He has paid least three times and gets 2 * least back on leaving. The difference is the
    // first stack, which was set to 0.
    EXPECT_EQ(me->chips(), chips - least);
    // How often these are asked depends on the number of hands played, so they are taken out
    // before the order of the rest is compared.
    for (const char* withEachHand : {"getPlayerCards", "getUserStatistics", "getUserAvatar"})
        std::erase(asked, withEachHand);
    EXPECT_EQ(asked, (Names{"movePlayerAway", "increasePlayerBalance", "increasePlayerBalance",
                            "makePlayerActive", "validateFreePlayer"}));
    EXPECT_EQ(session.loop.uncaught, Names());
}

TEST_F(FlowTest, thePlayerLeavesTheTableForWhereHeCameFrom) {
    const auto stage = make<TestStage>();
    foundation::SystemUtil::setStage(stage);
    int reopened = 0;
    enter(EnterGameTablePayload::withTableID(1),
          make<game::EntryGamePointData>(unowned([&] { ++reopened; })));
    ASSERT_TRUE(soon([&] { return !isCovered && game(); }));
    stage->raise(StageEvent::DEACTIVATE);
    // Not in one leap: a slow broker would miss it, and a table that is built anew after a lost connection
    // has forgotten where he came from.
    const double start = session.loop.clock->time;
    ASSERT_TRUE(until([&] { return lobbies == 2; }));
    // After five minutes in the background, 300,000 ms, he is taken from the table. The tolerance
    // covers the steps in which the clock is moved.
    EXPECT_NEAR(session.loop.clock->time - start, 300'000, 1000);
    EXPECT_TRUE(soon([&] { return reopened == 1; }));
    EXPECT_FALSE(game());
    stage->raise(StageEvent::ACTIVATE); // or the tests after this one play in the background
    foundation::SystemUtil::setStage(nullptr);
}

TEST_F(FlowTest, aTableWithWebCamsCanOnlyBeWatched) {
    ASSERT_TRUE(enterTable(3));
    ASSERT_TRUE(game()->table().video());
    asked.clear();
    sitDown(game()->places().getRandomFreePlace()->index());
    // Nothing is expected to arrive, so there is no condition to wait for. The messages are let
    // through, and then the list must still be empty, with one message to tell him why.
    session.settle();
    EXPECT_EQ(asked, Names());
    EXPECT_EQ(session.prompts->shown.size(), 1u);
}

} // namespace
