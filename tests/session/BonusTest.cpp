/*
 * Signs a player in against the test server and compares the chips in the server's own account
 * with what the client's bonus models report. The hourly test moves the time of the last
 * collection back to make the bonus due again. The DaysTest cases move whole days on the server
 * and then either let keep-alives run or force a reconnect, because the client learns its new day
 * when it comes back. Those cases have to count RECONNECT_COMPLETE into returns before the first
 * comeBackAfter(), or its wait can't succeed.
 */
#include <gtest/gtest.h>

#include "bonus/BonusService.h"
#include "bonus/MiniGamesService.h"
#include "operations/Operations.h"
#include "player/respects/UserRespectsModel.h"
#include "player/user/UserVIPModel.h"
#include "support/TestStartup.h"

using namespace poker;

namespace {

TEST(ServerBonuses, arePaidWhenTheyAreDueAndRemembered) {
    TestSession session;
    session.signIn();
    server::Player& account = *session.server->world.playerByGlobalId(session.account->id);
    const double before = account.chips();
    const auto bonuses = session.get<bonus::BonusService>();
    // Runs the command again on each call, so that availability is judged by the configuration
    // that has just been fetched and not by what an earlier model remembers of its own collection.
    const auto configured = [&] {
        session.commands().run<bonus::InitBonusesCommand>();
        const auto hourly = bonuses->getBonusByType(bonus::BonusType::HOUR_BONUS);
        bool isKnown = false;
        hourly->getConfig().then(unowned([&] { isKnown = true; }));
        EXPECT_TRUE(session.loop.waitFor([&] { return isKnown; }));
        return hourly;
    };
    const auto collect = [&](bonus::BonusModel& hourly) {
        const int asked = session.server->requests["collectBonus"];
        bool isCollected = false;
        // The listener must be there before collectBonus(), and goes at the end because it refers
        // to isCollected, which dies with this call.
        const auto listening =
            hourly.listen(bonus::BonusEvent::ON_BONUS_COLLECTED, unowned([&] { isCollected = true; }));
        hourly.collectBonus();
        EXPECT_TRUE(session.loop.waitFor([&] { return isCollected; }));
        EXPECT_EQ(session.server->requests["collectBonus"], asked + 1);
        listening->remove();
    };
    const auto first = configured();
    EXPECT_TRUE(first->isBonusAvailable());
    collect(*first);
    EXPECT_EQ(account.chips(), before + 500);
    EXPECT_FALSE(first->isBonusAvailable());
    EXPECT_FALSE(configured()->isBonusAvailable()) << "the server remembers it";
    // A collection that isn't due still sends its request and still raises ON_BONUS_COLLECTED, as
    // collect() checks both. The unchanged chips are the sign that nothing was paid.
    collect(*configured());
    EXPECT_EQ(account.chips(), before + 500) << "it wasn't due";
    // Puts the remembered collection back by 3,600,000 ms, which is one hour, so the next one is
    // due and the total goes from before + 500 to before + 1000.
    account.collectedBonuses["HOUR"] -= 3600'000;
    collect(*configured());
    EXPECT_EQ(account.chips(), before + 1000);
}

// Who comes on the next day, or later, as the server's control line has it.
struct DaysTest : TestStartup {
    // Fetches the model and its configuration anew. The reference outlives the local handle, so it
    // relies on the service to keep the model; take a new one after a reconnect. A model of
    // another type makes the cast throw.
    bonus::DailyBonusModel& today() {
        const auto daily = session.get<bonus::BonusService>()->getBonusByType(bonus::BonusType::DAILY_BONUS);
        bool isKnown = false;
        daily->getConfig().then(unowned([&] { isKnown = true; }));
        EXPECT_TRUE(session.loop.waitFor([&] { return isKnown; }));
        return dynamic_cast<bonus::DailyBonusModel&>(*daily);
    }
    // Changes the server's side alone. The client finds out through a following stayOn() or
    // comeBackAfter().
    void passDays(int days) {
        server::steerBonuses(session.server->world,
                             {.path = "/control", .query = {{"do", "away"}, {"days", std::to_string(days)}}});
    }
    // Until the server has heard from him again.
    void stayOn() {
        // The count is taken before the clock moves, so a keep-alive from earlier can't pass for
        // the new one.
        const int heard = session.server->requests["keepAlive"];
        session.advance(30'000);
        ASSERT_TRUE(session.loop.waitFor([&] { return session.server->requests["keepAlive"] > heard; }));
        session.settle();
    }
    // INVALID_SESSION makes the client sign in anew. With 0 days it is a plain reconnect on the
    // same day. The ASSERT leaves this method but not the test, so callers wrap it in
    // ASSERT_NO_FATAL_FAILURE.
    void comeBackAfter(int days) {
        passDays(days);
        session.bus().raise(connection::ServerEvent::INVALID_SESSION);
        ASSERT_TRUE(waitFor(returns, ++expected));
    }
    // Both run on through a test: expected grows by one per comeback, and returns has to catch up
    // with it.
    int returns = 0, expected = 0;
};

TEST_F(DaysTest, EightInARowBringSixAmountsTheWheelAndTheFirstAmountAgain) {
    signIn();
    count(foundation::ApplicationEvent::RECONNECT_COMPLETE, returns);
    const auto user = session.get<player::UserApplicationModel>();
    server::Player& account = *session.server->world.playerByGlobalId(user->globalUserId());
    int spins = 0;
    session.bus().listen(bonus::BonusEvent::ON_WHEEL_SPIN_RESULT,
                         unowned([&](const bonus::WheelSpinContract&) { ++spins; }));
    std::vector<double> amounts;
    for (int day = 1; day <= 8; ++day) {
        bonus::DailyBonusModel& daily = today();
        // A round has seven days, so the eighth day in a row is day 1 again.
        EXPECT_EQ(daily.currentDay(), day == 8 ? 1 : day);
        EXPECT_TRUE(daily.isBonusAvailable());
        if (daily.isWheelSpinBonus()) {
            session.bus().raise(bonus::BonusEvent::ON_WHEEL_SPIN, bonus::WheelSpin{"FREE"});
            ASSERT_TRUE(waitFor(spins, 1));
        } else {
            const double before = account.chips();
            daily.collectBonus();
            ASSERT_TRUE(session.loop.waitFor([&] { return account.chips() > before; }));
            amounts.push_back(account.chips() - before);
        }
        EXPECT_TRUE(session.loop.waitFor([&] { return !daily.isBonusAvailable(); }));
        // Five respects come with each day, the wheel's included: 5 after the first, 40 after the
        // eighth.
        EXPECT_EQ(user->respects().availableAmount(), 5 * day);
        ASSERT_NO_FATAL_FAILURE(comeBackAfter(1));
    }
    // Eight days give seven amounts, as the wheel's day, the seventh, adds none. The last 1000
    // belongs to day 8.
    EXPECT_EQ(amounts, (std::vector<double>{1000, 1500, 2000, 3000, 4000, 5000, 1000}));
    for (const bonus::Bonus& field : *session.get<bonus::MiniGamesService>()->getWheelBonusesByType("FREE")) {
        const player::Currency& prize = *std::get<bonus::MoneyBonus>(field).currency;
        EXPECT_TRUE(prize.id == player::CurrencyType::COINS || prize.amount >= 5000) << prize.amount;
    }
    // The first sign-in and the eight comebacks of the loop make nine.
    EXPECT_EQ(account.achievements["typeFrequenter"], 9);
    ASSERT_NO_FATAL_FAILURE(comeBackAfter(2));
    EXPECT_EQ(today().currentDay(), 1) << "he has left a day out";
}

TEST_F(DaysTest, VIPsHaveSomethingOfEach) {
    signIn();
    count(foundation::ApplicationEvent::RECONNECT_COMPLETE, returns);
    const auto user = session.get<player::UserApplicationModel>();
    server::Player& account = *session.server->world.playerByGlobalId(user->globalUserId());
    const double chips = account.chips();
    server::extendVIP(*session.server, account, 30);
    EXPECT_EQ(account.chips(), chips + server::VIP_CHIPS);
    // Emptied so that the next day's refill shows. The second extension on the same day must not
    // pay the chips again.
    account.freeLaunches = account.freeProfiles = 0;
    server::extendVIP(*session.server, account, 30);
    EXPECT_EQ(account.chips(), chips + server::VIP_CHIPS) << "he had today's";
    ASSERT_NO_FATAL_FAILURE(comeBackAfter(1));
    EXPECT_EQ(account.chips(), chips + 2 * server::VIP_CHIPS);
    EXPECT_EQ(user->vip().rotateCount, unsigned{server::VIP_LAUNCHES});
    EXPECT_EQ(user->vip().availableProfileCount, unsigned{server::VIP_PROFILES});
    ASSERT_NO_FATAL_FAILURE(comeBackAfter(0));
    EXPECT_EQ(account.chips(), chips + 2 * server::VIP_CHIPS);

    account.freeLaunches = 0;
    passDays(1);
    ASSERT_NO_FATAL_FAILURE(stayOn());
    ASSERT_NO_FATAL_FAILURE(stayOn());
    EXPECT_EQ(account.chips(), chips + 3 * server::VIP_CHIPS) << "also while he plays past midnight";
    EXPECT_EQ(user->vip().rotateCount, unsigned{server::VIP_LAUNCHES});
    // Ends the VIP time on the server. The next midnight then pays nothing, and the total stays at
    // three payments.
    account.vipEnd = 0;
    passDays(1);
    ASSERT_NO_FATAL_FAILURE(stayOn());
    EXPECT_EQ(account.chips(), chips + 3 * server::VIP_CHIPS);
    ASSERT_NO_FATAL_FAILURE(comeBackAfter(0));
    EXPECT_FALSE(user->isVIP()) << "it has ended";
}

TEST_F(DaysTest, CountOnWhichHeOnlyStayedSignedIn) {
    signIn();
    count(foundation::ApplicationEvent::RECONNECT_COMPLETE, returns);
    ASSERT_NO_FATAL_FAILURE(comeBackAfter(1));
    // The server counts both midnights, but the client keeps the day it was told at its last
    // sign-in. He came back on day 2, so after two midnights today() still says 2, and the
    // reconnect brings 4.
    for (int midnights = 0; midnights < 2; ++midnights) {
        passDays(1);
        ASSERT_NO_FATAL_FAILURE(stayOn());
        EXPECT_EQ(today().currentDay(), 2) << "as he was told";
    }
    ASSERT_NO_FATAL_FAILURE(comeBackAfter(0));
    EXPECT_EQ(today().currentDay(), 4);
    // Two days pass between two keep-alives, so one day has no sign of him and the row starts
    // again at 1.
    passDays(2);
    ASSERT_NO_FATAL_FAILURE(stayOn());
    ASSERT_NO_FATAL_FAILURE(comeBackAfter(0));
    EXPECT_EQ(today().currentDay(), 1) << "his machine slept over one";
}

} // namespace
