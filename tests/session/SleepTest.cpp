#include "foundation/time/CurrentDateTimeUtil.h"
#include "session/KeepAliveService.h"
#include "support/TestFlows.h"

using namespace poker;

namespace {

constexpr double HOUR = 3600'000;

// The calendar goes on while the machine sleeps, and everything else stands still.
struct SleepTest : TestFlows {
    void passCalendar(double milliseconds) { session.loop.clock->wallStart += milliseconds; }
    double error() const {
        return foundation::CurrentDateTimeUtil::getServerDateTime() - session.loop.loop.wallTime();
    }
    // How often he loses the line meanwhile.
    int lossesIn(int keepAlives) {
        const int before = returns;
        for (int seconds = 0; seconds < 30 * keepAlives; ++seconds) {
            session.advance(1000); // in a longer leap, a quick answer would seem to take seconds
            session.settle();
        }
        return returns - before;
    }
};

TEST_F(SleepTest, costsOneReconnectAndTheServersTimeIsKnownAgain) {
    EXPECT_EQ(lossesIn(3), 0);
    for (const double jump : {HOUR, -HOUR, 30'000.0}) {
        passCalendar(jump);
        EXPECT_EQ(lossesIn(5), 1) << jump;
        EXPECT_NEAR(error(), 0, 2000) << jump;
    }
    for (int i = 0; i < 4; ++i)
        passCalendar(i % 2 == 0 ? 5000 : -5000); // somebody sets the clock
    EXPECT_EQ(lossesIn(3), 0);
}

TEST_F(SleepTest, leavesNobodyWaitingOnHisWayBack) {
    ASSERT_TRUE(enterTable(1));
    for (const char* method : {"authUser", "register", "keepAlive", "getMyUserInfo", "getUserAchievements",
                               "getUserBlackList", "getCurrentGame"}) {
        bool hasSlept = false;
        const auto watching = session.server->asked.add(unowned([&](const std::string& asked) {
            if (asked == method && !std::exchange(hasSlept, true)) passCalendar(HOUR);
        }));
        ASSERT_TRUE(reconnect()) << method;
        EXPECT_TRUE(hasSlept) << method;
        watching->remove();
        EXPECT_LE(lossesIn(5), 1) << method;
        EXPECT_NEAR(error(), 0, 2000) << method;
        EXPECT_TRUE(session.get<session::KeepAliveService>()->isRunning()) << method;
        EXPECT_TRUE(game()) << method;
    }
}

} // namespace
