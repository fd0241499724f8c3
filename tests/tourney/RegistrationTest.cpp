/*
 * Plays the whole life of a registration for a sit-and-go tourney: asking for it, withdrawing, the
 * countdown, the start and the finish. The service holds the tourney's table model from the moment
 * it asks, and commands, pushes and time then confirm, change or drop it. When an answer is lost,
 * a second request looks up what the server holds, and the player is told of a failure once it is
 * certain. The tests answer each question by hand and move the clock themselves, so the order of
 * answers and advances is part of each case.
 */
#include <gmock/gmock.h>

#include "connection/ServerEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/flow/TableEntryLock.h"
#include "game/flow/TourneyLoading.h"
#include "support/TestPlayer.h"
#include "support/TestWindow.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "table/TableFactory.h"
#include "tourney/RegistrationCommands.h"
#include "tourney/SnGTourneyGameService.h"
#include "tourney/TourneyComingGuards.h"
#include "tourney/TourneyEvent.h"
#include "tourney/TourneyNotifications.h"
#include "tourney/TourneyService.h"
#include "tourney/ValidateRegisterSnGCommand.h"

namespace poker::tourney {
namespace {

using table::EnterGameEvent;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Names = std::vector<std::string>;

// The answer to a look-up when the server holds no registration for the player.
constexpr const char* NOT_REGISTERED = R"({"guid":null})";

// The numbers of the pushed messages. STARTING and STATUS are pushed through the game connection,
// the others through the server connection.
enum Push { STARTING = 6, STATUS = 16, FINISH = 28, KNOCKOUT = 33, REGISTRATION = 34, PLAYERS = 35 };

// The player's connections, balances, prompts and clock come from TestPlayer. The windows below
// are built before the body of the constructor runs.
struct RegistrationTest : testing::Test, TestPlayer, Object {
    RegistrationTest() {
        injector().unmap<popup::IPopupManager>(); // there is no screen
        // No test looks into this window, so unlike the three members below it isn't kept.
        TestWindow<popup::TourneyInfoOpening>{*this};
        service = get<SnGTourneyGameService>();
        const auto note = [this](const auto& name) {
            bus().listen(name, this, [this, type = EventType(name)] { events.emplace_back(type.name); });
        };
        note(TourneyEvent::ON_SNG_REGISTER_COMPLETE);
        note(TourneyEvent::ON_SNG_REGISTER_ERROR);
        note(TourneyEvent::ON_SNG_DEREGISTER_COMPLETE);
        note(TourneyEvent::ON_SNG_DEREGISTER_ERROR);
        // Nobody goes anywhere.
        get<game::TableEntryLock>()->close();
        // Notes whether the event carried a whole model or just the id of a table, since the tests
        // tell these two apart.
        bus().listen(EnterGameEvent::ENTER_GAME, this, [this](EnterGameEvent& event) {
            const auto& payload = *event.tablePayload();
            entered.push_back(payload.tableModel()
                                  ? "the model of " + std::to_string(payload.tableModel()->id())
                                  : std::to_string(payload.tableId()));
        });
        // The balance is exactly the deposit of 500 that the records ask for, so losing a single
        // chip makes a registration impossible.
        holdBalances(R"({"0":500})");
        // Setting up may have asked questions, and the tests count from zero.
        game.questions = 0;
    }

    // A table as the server describes it, in JSON. A mainTable other than 0 makes it one of the
    // tables of that tourney.
    static std::string record(int id, const char* status = "REGISTRATION", int mainTable = 0) {
        return R"({"id":)" + std::to_string(id) +
               R"(,"name":"Duel","pokerType":"HOLDEM","gameType":"SIT_N_GO","placesCount":2,"minBlind":10,)" +
               R"("minDeposit":500,"sngType":"HEADS_UP","prizes":"200","tourneyStatus":")" + status +
               R"(","mainTable":)" + std::to_string(mainTable) + "}";
    }
    Ref<table::TourneyTableModel> table(int id, int mainTable = 0) {
        const auto contract = fromJson<table::TableContract>(record(id, "REGISTRATION", mainTable));
        return get<table::TableFactory>()->getTableByContract(contract).as<table::TourneyTableModel>();
    }
    // Opens a game at the table and announces it as the one being played, which decides whether
    // the player still has to be brought there.
    Ref<game::PokerGameModel> open(int id, int mainTable = 0) {
        const auto game = injector().create<game::PokerGameModel>();
        game->initGame(table(id, mainTable));
        get<game::CurrentGame>()->announce(game);
        return game;
    }
    // Leaves a confirmed registration behind. The events are cleared so that a test sees just
    // those that follow, but the windows it opened are still counted.
    void registerAt(int id) {
        service->registerAt(table(id));
        game.answer(R"({"status":"OK"})");
        events.clear();
    }
    // Tells that the registration was closed that long ago. The table id of -1 says that there is
    // no table to go to yet.
    void close(double millisecondsAgo) {
        const double date = foundation::CurrentDateTimeUtil::getServerDateTime() - millisecondsAgo;
        server.push(REGISTRATION, toJson(Json::object({{"tableId", -1}, {"createDate", date}})));
    }
    // A look-up takes two answers: first the registration itself, then the record of its table.
    // The service asks for the second once it has the first, so their order can't be changed.
    void validated(int id, const char* status, double millisecondsAgo = 60'000) {
        const double date = foundation::CurrentDateTimeUtil::getServerDateTime() - millisecondsAgo;
        game.answer(toJson(
            Json::object({{"guid", "me"}, {"gameTableId", id}, {"createDate", date}, {"status", status}})));
        game.answer("{\"table\":" + record(id, status) + "}");
    }

    TestWindow<popup::RegisteredTourneyOpening> own{*this};
    TestWindow<popup::TourneyComingOpening> coming{*this};
    TestWindow<table::FinishTourneyContract> finished{*this};
    Ref<SnGTourneyGameService> service;
    Names events;
    Names entered;
};

TEST_F(RegistrationTest, IsKeptBeforeItIsSentAndOnlyWhenItIsPossible) {
    // The local name hides the method, which is why the method is called through this.
    const auto table = this->table(8);
    service->registerAt(table);
    EXPECT_EQ(game.asked, R"(registerSitNGo {"gameTableId":8})");
    // The model is held before any answer has come, and this is what makes the second registration
    // below fail without a question to the server.
    EXPECT_EQ(service->tableModel(), table);
    EXPECT_THROW(service->registerAt(this->table(9)), Error);
    EXPECT_EQ(game.questions, 1);
    game.answer(R"({"status":"OK"})");
    EXPECT_THAT(events, ElementsAre("on_sng_register_complete"));
    EXPECT_EQ(own.openings.size(), 1u);

    service->deregister();
    // The withdrawal under way is not repeated, so the count rises by one and not by two.
    service->deregister(); // one at a time
    EXPECT_EQ(game.questions, 2);
    game.answer("");
    EXPECT_FALSE(service->isTourneyAvailable());
    EXPECT_THAT(events, ElementsAre("on_sng_register_complete", "on_sng_deregister_complete"));
    // Nothing is held any more, so there is nothing to withdraw from.
    EXPECT_THROW(service->deregister(), Error);

    table->setStatus("TOURNEY_STARTED");
    EXPECT_THROW(service->registerAt(table), Error);
    table->setStatus("REGISTRATION");
    user->currencies().refresh();
    // The balance is now 499, one less than the deposit of 500. The loop has to settle before the
    // service can see it.
    server.answer(R"({"userCurrency":{"0":499}})");
    loop.settle();
    EXPECT_THROW(service->registerAt(table), Error);
    // A refused attempt must not leave its model behind, or the next registration would be taken
    // for a second one.
    EXPECT_FALSE(service->isTourneyAvailable());
}

TEST_F(RegistrationTest, OfflineNoneRemains) {
    // A factory that returns no client plays the missing connection. The real one is kept to be
    // put back below.
    const auto line =
        std::exchange(game.provider->clientFactory, [] { return Ref<connection::IProviderClient>(); });
    service->registerAt(table(8));
    EXPECT_FALSE(service->isTourneyAvailable());
    game.provider->clientFactory = line;
    commands().run<ValidateRegisterSnGCommand>(); // as each reconnect does
    game.answer(NOT_REGISTERED);
    EXPECT_THAT(events, ElementsAre("on_sng_register_error"));
    // The failure has been told exactly once by the time the look-up is answered.
    EXPECT_EQ(prompts->shown.size(), 1u);
    registerAt(8); // as before
    EXPECT_TRUE(service->isTourneyAvailable());
}

TEST_F(RegistrationTest, ARefusalIsToldAndALostAnswerIsLookedUp) {
    service->registerAt(table(8));
    game.answer(R"({"status":"REGISTRATION_FINISH"})");
    EXPECT_FALSE(service->isTourneyAvailable());
    // A clear refusal is final: it is neither sent again nor looked up.
    EXPECT_EQ(game.questions, 1);
    EXPECT_EQ(prompts->shown.size(), 1u);

    // The first answer was lost: the server holds what it refuses now.
    service->registerAt(table(8));
    // A try is given up after about five seconds. The count goes from 1 to 3, by the lost request
    // and its repetition.
    advance(5100);
    EXPECT_EQ(game.questions, 3);
    // After a lost answer this refusal suggests that the first request has worked, so the service
    // asks what the server holds and doesn't report an error.
    game.answer(R"({"status":"ALREADY_REGISTER"})");
    EXPECT_EQ(game.asked, R"(validateRegistrationSitNGo {"targetUserId":"me"})");
    validated(8, "REGISTRATION");
    EXPECT_EQ(service->tableId(), 8);
    EXPECT_THAT(events, ElementsAre("on_sng_register_error", "on_sng_register_complete"));
    EXPECT_EQ(own.openings.size(), 1u);
    EXPECT_EQ(prompts->shown.size(), 1u) << "it has worked";
}

// The server may register him after all, and wants its chips.
TEST_F(RegistrationTest, ASilenceIsLookedUpOnceTheLineAnswers) {
    service->registerAt(table(8));
    advance(10'200 + 15'300); // two tries, and three questions whether they were heard
    EXPECT_FALSE(service->isTourneyAvailable());
    const int before = game.questions;
    // The first sign of life starts the look-up, and the second must not start another one.
    for (int i = 0; i < 2; ++i)
        bus().raise(connection::ServerEvent::KEEP_ALIVE_RESPONSE);
    EXPECT_EQ(game.questions, before + 1);
    EXPECT_THAT(prompts->shown, IsEmpty()) << "nobody knows yet";
    validated(8, "REGISTRATION");
    EXPECT_EQ(service->tableId(), 8);
    EXPECT_EQ(own.openings.size(), 1u);

    service->deregister();
    // Six questions without an answer decide nothing, so the registration is kept until the server
    // can say whether it is gone.
    advance(15'300 + 15'300); // three tries, and three questions
    EXPECT_EQ(service->tableId(), 8);
    bus().raise(connection::ServerEvent::KEEP_ALIVE_RESPONSE);
    game.answer(NOT_REGISTERED);
    EXPECT_FALSE(service->isTourneyAvailable());
    EXPECT_THAT(prompts->shown, IsEmpty()) << "it has worked";

    for (const bool isLostWhileAsking : {false, true}) {
        commands().run<ValidateRegisterSnGCommand>();
        // After 5100 ms the question is still being repeated. After 15,300 ms all three tries are
        // over and the look-up waits for a sign of life. A lost session has to end both states.
        advance(isLostWhileAsking ? 5100 : 15'300);
        bus().raise(connection::ServerEvent::INVALID_SESSION); // the reconnect asks
        game.provider->disconnect();
        // Counted after the disconnect, so that just what the sign of life causes is compared.
        const int asked = game.questions;
        bus().raise(connection::ServerEvent::KEEP_ALIVE_RESPONSE);
        EXPECT_EQ(game.questions, asked) << isLostWhileAsking;
    }
}

TEST_F(RegistrationTest, WhoeverWithdrawsBeforeTheAnswerIsNotRegisteredAgain) {
    for (const bool isSigningOut : {false, true}) {
        SCOPED_TRACE(isSigningOut);
        service->registerAt(table(8));
        // Two seconds are less than the time limit of a try, so the registration is still
        // unanswered when the player withdraws.
        advance(2000);
        // Both branches of the conditional must have the same type, so the command that is
        // returned is cast to void.
        isSigningOut ? void(commands().run<DeregisterTourneyAfterLogoutCommand>()) : service->deregister();
        game.answer("");
        EXPECT_FALSE(service->isTourneyAvailable());
        service->registerAt(table(9)); // at once
        EXPECT_EQ(game.asked, R"(registerSitNGo {"gameTableId":9})");
        game.answer(R"({"status":"OK"})");
        const int questions = game.questions;
        // Long enough for the repetitions of the first registration to fall due. None may be sent,
        // or the player would be back in tourney 8.
        advance(15'000);
        EXPECT_EQ(game.questions, questions) << game.asked;
        EXPECT_EQ(service->tableId(), 9);
        // The next round must be able to register again, which fails while a model is held.
        service->destroyTourneyModel();
    }
}

// Its window has closed by then.
TEST_F(RegistrationTest, AFailedWithdrawalIsToldOnceAndChangesNothing) {
    // Answers that many tries with an error. A withdrawal is tried three times, and so is a
    // look-up.
    const auto refuse = [&](int times) {
        for (int i = 0; i < times; ++i)
            game.answer("", "error");
    };
    const std::pair<const char*, std::function<void()>> ways[]{
        {"refused", [&] { refuse(3); }},
        {"unanswered, and he is still in",
         [&] {
             // Three tries pass in silence, then the look-up finds the player still registered.
             // This makes the failure certain.
             advance(15'300);
             validated(8, "REGISTRATION");
         }},
        {"unanswered, and the look-up is refused",
         [&] {
             advance(15'300);
             refuse(3);
         }},
        {"refused after a silence",
         [&] {
             advance(5100);
             // The first try was lost and the other two are refused. Since the lost one may have
             // succeeded, the refusals alone prove nothing and a look-up has to decide.
             refuse(2);
             EXPECT_THAT(prompts->shown, IsEmpty()) << "the first try may have worked";
             validated(8, "REGISTRATION");
         }},
    };
    for (const auto& [way, fail] : ways) {
        SCOPED_TRACE(way);
        registerAt(8);
        prompts->shown.clear();
        service->deregister();
        fail();
        EXPECT_EQ(service->tableId(), 8);
        EXPECT_EQ(prompts->shown.size(), 1u);
        // The helper has cleared the events, so this counts the current round alone.
        EXPECT_EQ(std::ranges::count(events, "on_sng_deregister_error"), 1);
        // A failed withdrawal must not block a new one.
        service->deregister(); // again
        game.answer("");
        EXPECT_FALSE(service->isTourneyAvailable());
    }
}

TEST_F(RegistrationTest, WhatNobodyWillFindOutIsToldAtOnce) {
    service->registerAt(table(8));
    // Two tries to register and three to look it up are all refused. The server does answer here,
    // so there is no sign of life to wait for and the player is told now.
    for (int i = 0; i < 2 + 3; ++i)
        game.answer("", "error");
    EXPECT_EQ(prompts->shown.size(), 1u);
    EXPECT_THAT(events, ElementsAre("on_sng_register_error"));
    EXPECT_FALSE(service->isTourneyAvailable());
}

TEST_F(RegistrationTest, CountsDownOnceItIsClosedHoweverLateThatIsHeard) {
    // A tourney starts 120,000 ms after its registration has closed. Heard one minute late, 60,000
    // ms are left; heard three minutes late, the rest is -60,000 and the start is already past.
    for (const double ago : {60'000.0, 180'000.0}) {
        registerAt(8);
        own.openings.clear();
        prompts->shown.clear();
        std::vector<double> ticks;
        service->addStartTourneyTickListener(
            bind(this, [&](foundation::DateTimer& clock) { ticks.push_back(clock.timeLeft()); }));
        // Without a date the message doesn't say when the registration was closed, so the status
        // stays as it is.
        server.push(REGISTRATION, R"({"tableId":-1})"); // says nothing
        EXPECT_EQ(service->tourneyStatus(), "REGISTRATION");
        close(ago);
        EXPECT_EQ(service->tourneyStatus(), "REGISTRATION_FINISH");
        EXPECT_EQ(prompts->shown.size(), 1u);
        // The tolerance of 50 ms covers the time that passes between two readings of the clock.
        EXPECT_NEAR(service->timeToStartTourney(), 120'000 - ago, 50);
        advance(1000);
        ASSERT_FALSE(ticks.empty());
        EXPECT_NEAR(ticks.front(), 120'000 - ago, 50);
        service->destroyTourneyModel();
    }
}

TEST_F(RegistrationTest, ThePlayerIsFetchedUnlessHeIsThereAlready) {
    registerAt(8);
    server.push(PLAYERS, R"({"tableId":8,"playersCount":2})");
    EXPECT_EQ(service->tableModel()->usersCount(), 2);
    // A real table id means that the tourney has begun. The model is moved from 8 to 81 and sent
    // along with the event.
    server.push(REGISTRATION, R"({"tableId":81})");
    EXPECT_EQ(service->tourneyStatus(), "TOURNEY_STARTED");
    EXPECT_THAT(entered, ElementsAre("the model of 81"));
    open(81);
    // The player already sits at table 81, so the repeated message must not fetch him again.
    server.push(REGISTRATION, R"({"tableId":81})");
    EXPECT_EQ(entered.size(), 1u);
    server.push(REGISTRATION, R"({"tableId":82})"); // his table is closed
    EXPECT_EQ(entered.back(), "82") << "the model is as old as the registration";
    // The look-up replaces the held model. The message that follows must still bring the player to
    // his new table.
    commands().run<ValidateRegisterSnGCommand>(); // as after a lost connection
    validated(82, "TOURNEY_STARTED");
    server.push(REGISTRATION, R"({"tableId":83})");
    EXPECT_EQ(entered.back(), "83");
}

TEST_F(RegistrationTest, EndsWithTheFinishUnlessThatWasAnEarlierTourneys) {
    for (const bool isEarlier : {false, true}) {
        registerAt(8);
        get<TourneyService>()->addUserFinishTourneyListener(); // as after a start: it is still shown once
        server.push(FINISH, R"({"guid":"me","tourneyPosition":2,"tourneyPrize":0})");
        EXPECT_EQ(finished.openings.back().tourneyPosition, 2);
        // The tourney is dropped at once, before the server has been asked whether anything is
        // left.
        EXPECT_FALSE(service->isTourneyAvailable());
        // The finish starts a look-up. If the message belonged to an earlier tourney, the answer
        // brings the present registration back.
        isEarlier ? validated(8, "REGISTRATION") : game.answer(NOT_REGISTERED);
        EXPECT_EQ(service->isTourneyAvailable(), isEarlier);
    }
    // One window for each round: neither the finish nor the look-up shows it twice.
    EXPECT_EQ(finished.openings.size(), 2u);
}

TEST_F(RegistrationTest, IsWhatTheServerSaysUnlessThePlayerWasFaster) {
    for (const double ago : {60'000.0, 180'000.0}) {
        commands().run<ValidateRegisterSnGCommand>();
        // The start is reckoned from the date in the answer, so a look-up gives the same countdown
        // as the pushed message.
        validated(8, "REGISTRATION_FINISH", ago);
        EXPECT_EQ(service->tourneyStatus(), "REGISTRATION_FINISH");
        EXPECT_NEAR(service->timeToStartTourney(), 120'000 - ago, 50);
    }

    commands().run<ValidateRegisterSnGCommand>();
    game.answer(NOT_REGISTERED);
    EXPECT_FALSE(service->isTourneyAvailable());

    // He registers while the server is being asked.
    const auto command = commands().run<ValidateRegisterSnGCommand>();
    registerAt(9);
    // The look-up runs to its end while the newer registration stands. Its outcome is older than
    // what the player did and must not replace tourney 9.
    while (command->isRunning())
        advance(1000);
    EXPECT_EQ(service->tableId(), 9);
}

TEST_F(RegistrationTest, WhoseTourneyHasGoneTakesNoPlace) {
    // With no tourney held, the command ends at once and doesn't bother the server.
    const auto command = commands().run<TakeSngPlaceCommand>();
    EXPECT_FALSE(command->isRunning());
    EXPECT_EQ(game.questions, 0);
}

TEST_F(RegistrationTest, NothingElseIsBegunJustBeforeTheStart) {
    // Builds the guard as a command map would, with the event as its payload. The payload is
    // mapped just while the scope lives, so the guard has to be created and asked inside it.
    const auto mayEnter = [&](bool takesHisPlace) {
        const auto event = make<EnterGameEvent>(EnterGameEvent::ENTER_GAME,
                                                table::EnterGameTablePayload::withTableID(1, takesHisPlace));
        const PayloadScope scope(injector(), {payload(event)});
        return injector().create<TourneyIsComingGuard>()->approve();
    };
    EXPECT_TRUE(mayEnter(false));
    registerAt(8);
    EXPECT_TRUE(mayEnter(false));
    // This leaves 5500 ms until the start. After another 600 ms there are 4900 left, so the limit
    // lies between these two.
    close(120'000 - 5500);
    EXPECT_TRUE(mayEnter(false));
    advance(600);
    EXPECT_FALSE(mayEnter(false));
    EXPECT_EQ(coming.openings.size(), 1u);
    // Going to the place in the tourney itself must stay possible at that time.
    EXPECT_TRUE(mayEnter(true));
    EXPECT_FALSE(injector().create<TakePlaceIsTourneyComingGuard>()->approve());
    // Once the tourney has started, the guard no longer holds the player back.
    service->tableModel()->setStatus("TOURNEY_STARTED");
    EXPECT_TRUE(mayEnter(false));
}

TEST_F(RegistrationTest, IsGivenUpWithItsTableOnly) {
    registerAt(8);
    // Table 7 belongs to another tourney, so closing it leaves the registration for 8 alone.
    commands().run<game::DestroySngGameTableCommand>(open(7));
    EXPECT_TRUE(service->isTourneyAvailable());
    // Table 81 names 8 as its main table, so it counts as a table of this tourney although the ids
    // differ.
    commands().run<game::DestroySngGameTableCommand>(open(81, 8)); // one of its tables
    EXPECT_FALSE(service->isTourneyAvailable());
}

TEST_F(RegistrationTest, ALogoutWaitsNoLongerThanItLasts) {
    for (const bool isGoneBefore : {true, false}) {
        registerAt(8);
        const auto step = commands().run<DeregisterTourneyAfterLogoutCommand>();
        EXPECT_TRUE(step->isRunning());
        if (isGoneBefore) {
            service->destroyTourneyModel();
            // The step must end with the model, or the logout would hang on an answer that no
            // longer matters. The answer that still comes below must do no harm.
            EXPECT_FALSE(step->isRunning());
        }
        game.answer("");
        EXPECT_FALSE(step->isRunning());
    }
    registerAt(8);
    const auto step = commands().run<DeregisterTourneyAfterLogoutCommand>();
    step->registerCompleteCallback(unowned([&] { service->destroyTourneyModel(); })); // the next steps
    // One question has been sent by now. The two that follow are its repetitions, so any look-up
    // would show up in the count.
    const int before = game.questions;
    advance(15'300);
    EXPECT_FALSE(step->isRunning());
    advance(60'000);
    EXPECT_EQ(game.questions, before + 2) << "he is gone, and nothing is looked up";
    EXPECT_THAT(prompts->shown, IsEmpty());
}

TEST_F(RegistrationTest, TheInboxTellsOfATourneyOnce) {
    registerAt(8);
    // This local service is the general one and hides the fixture's member of the same name.
    const auto service = get<TourneyService>();
    service->addGameNotificationHandler();
    // The registration above has asked its own question, which must not be counted here.
    game.questions = 0;
    game.push(STARTING, R"({"tableId":8})"); // his own
    EXPECT_EQ(game.questions, 0);
    for (int i = 0; i < 2; ++i) {
        game.push(STARTING, R"({"tableId":9})");
        // The record of the table is needed for the notification. The second message about tourney
        // 9 asks for nothing and adds no entry.
        game.answer("{\"table\":" + record(9) + "}");
    }
    EXPECT_EQ(game.questions, 1);
    EXPECT_EQ(notifications(), 1u);

    bus().raise(TourneyEvent::ON_KNOCKOUT_PLAYER,
                table::KnockoutUserContract{.guidLoser = "u2", .knockoutBonus = 90});
    // The newest notification stands first in the list.
    const auto& newest = get<notifications::NotificationService>()->notifications().front();
    EXPECT_EQ(newest.as<NotificationKnockOutPlayer>()->user->globalUserId(), "u2");
}

TEST_F(RegistrationTest, TheOpenTableHearsOfItsTourney) {
    const auto table = open(8);
    const auto service = get<TourneyService>();
    service->subscribeOnTourneyStatusTopic();
    // The topic carries news of all tourneys, and the id decides which of them reach this table.
    // News about 9 must leave it unchanged.
    service->addSnGTourneyGameUpdateListeners(8, *table);
    game.push(STATUS, R"({"tableId":9,"tourneyStatus":"TOURNEY_STARTED"})");
    EXPECT_EQ(table->tourney().status(), "REGISTRATION");
    game.push(STATUS, R"({"tableId":8,"tourneyStatus":"TOURNEY_STARTED"})");
    EXPECT_EQ(table->tourney().status(), "TOURNEY_STARTED");
    // This takes off the table and gives up the topic as well, so the last message changes
    // nothing.
    service->unSubscribeOnTourneyGameUpdate(8, *table);
    game.push(STATUS, R"({"tableId":8,"tourneyStatus":"REGISTRATION"})");
    EXPECT_EQ(table->tourney().status(), "TOURNEY_STARTED");
    EXPECT_THAT(game.topics, IsEmpty());
}

TEST_F(RegistrationTest, ATourneysTableLoadsItsBlindAndItsStart) {
    const auto table = open(8);
    // An answer of 0 or with no blind at all leaves the last good value of 40 in place. The key is
    // spelled this way in the answer itself.
    for (const auto& [answer, blind] :
         {std::pair{R"({"smallBlinde":40})", 40}, {R"({"smallBlinde":0})", 40}, {"{}", 40}}) {
        const auto command = commands().run<game::GetTourneyBlindsCommand>(table);
        game.answer(answer);
        EXPECT_FALSE(command->isRunning());
        EXPECT_EQ(table->tourney().minBlind(), blind);
    }
    const double now = foundation::CurrentDateTimeUtil::getServerDateTime();
    // An empty date gives NaN, a readable one its milliseconds since 1970, and an unreadable one a
    // moment five seconds ago.
    for (const auto& [answer, date] : {std::pair{R"({"startDate":""})", double(NaN)},
                                       {R"({"startDate":"2024-05-01T12:00:00Z"})", 1714564800000.0},
                                       {R"({"startDate":"soon"})", now - 5000}}) {
        commands().run<game::GetTimeStartTourneyCommand>(table);
        game.answer(answer);
        // NaN is near no number, not even itself, so it needs a check of its own.
        if (std::isnan(date)) {
            EXPECT_TRUE(std::isnan(table->tourney().startDateTime()));
        } else {
            EXPECT_NEAR(table->tourney().startDateTime(), date, 50);
        }
    }
}

TEST_F(RegistrationTest, TheListsOfATourneyAreAskedForThreeTimes) {
    const auto tourney = table(8);
    Names ends;
    // Asks for the players and notes either their number or the error text. The callbacks run from
    // the loop, so it has to settle before the result can be read.
    const auto load = [&](const char* answer, int times) {
        tourney->getTourneyPlayers(false).then(
            bind(this,
                 [&](const table::TourneyPlayers& players) {
                     ends.push_back(Any(int(players.size())).text());
                 }),
            bind(this, [&](const Ref<Error>& error) { ends.push_back(error->message()); }));
        for (int i = 0; i < times; ++i)
            game.answer(answer);
        loop.settle();
    };
    load(R"({"players":[{"guid":"u1"}]})", 1);
    // An answer without a list counts as a failed try. After the third one the error names tourney
    // 8.
    load("{}", 3);
    EXPECT_THAT(ends, ElementsAre("1", HasSubstr("8")));
    // The failed request must not empty the list that was loaded before.
    EXPECT_EQ(tourney->players().size(), 1u);
}

} // namespace
} // namespace poker::tourney
