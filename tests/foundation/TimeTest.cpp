/*
 * Checks the server clock, the countdown timer that reads it, and the reading and writing of
 * dates. The server clock is static: a stamp sets it, and after that it moves only when a frame
 * ticks it. The tests therefore drive time by hand, through a test loop or context, and wait for
 * nothing real. Times are milliseconds since 1970, with negative values before it.
 */
#include <gmock/gmock.h>

#include "foundation/format/DateTimeFormatter.h"
#include "foundation/time/DateTimer.h"
#include "foundation/time/TimeUtil.h"
#include "kernel/Number.h"
#include "support/TestContext.h"

namespace poker::foundation {
namespace {

using testing::ElementsAre;
using Clock = CurrentDateTimeUtil;

constexpr double SECOND = 1000;

// Gives each test a freshly restarted clock, a loop whose time it moves itself, and the lines that
// the clock logs.
class ServerClockTest : public testing::Test {
protected:
    // The clock is static and may still hold the stamp of the test before, hence the restart. The
    // tick after it gives the first frame something to be measured from.
    ServerClockTest() {
        Clock::setLogFunction(unowned([this](std::string_view line) { log.emplace_back(line); }));
        Clock::restart();
        Clock::updateTimeTick();
    }
    // The log function holds this fixture, which is about to go, while the static clock stays.
    ~ServerClockTest() override { Clock::setLogFunction({}); }

    // Both steps are needed: moving the test's time alone doesn't advance the server clock before
    // the next tick.
    void frameAfter(double milliseconds) {
        test.clock->time += milliseconds;
        Clock::updateTimeTick();
    }
    double deviceTime() { return test.loop.wallTime(); }

    TestLoop test;
    std::vector<std::string> log;
};

// A frame below 10 seconds counts in full. One of 10 seconds or more is taken for a suspension and
// adds nothing, so of 9999, 10000, 60000 and 16 only 9999 + 16 are added.
TEST_F(ServerClockTest, RunsWithTheFramesAndStandsStillWhileSuspended) {
    EXPECT_THROW(Clock::getServerDateTime(), Error);
    const double stamp = deviceTime();
    Clock::setServerUTCDateTime(stamp);
    frameAfter(9999);
    EXPECT_EQ(Clock::getServerDateTime(), stamp + 9999);
    frameAfter(10000);
    frameAfter(60 * SECOND);
    frameAfter(16);
    EXPECT_EQ(Clock::getServerDateTime(), stamp + 9999 + 16);

    test.clock->wallStart += 3600 * SECOND; // the player turns the device's clock
    EXPECT_EQ(Clock::getServerDateTime(), stamp + 9999 + 16);
}

// The difference is the device's time minus the stamp, and it is subtracted from the stamp.
// Exactly 10000 either way is still used as measured, while 10001 is replaced by 1000.
TEST_F(ServerClockTest, SubtractsTheDifferenceThatItMeasuresOrOneSecondWhenThatIsTooLarge) {
    const struct {
        double deviceAhead;
        double correction;
    } cases[] = {{5000, 5000}, {-10000, -10000}, {10001, 1000}, {3600 * SECOND, 1000}};
    for (const auto& [deviceAhead, correction] : cases) {
        const double stamp = deviceTime() - deviceAhead;
        Clock::setServerUTCDateTime(stamp);
        EXPECT_EQ(Clock::getServerDateTime(), stamp - correction) << deviceAhead;
    }
    // Counted from the end of the log, so a line more or less from the clock for each stamp moves
    // this index.
    EXPECT_EQ(log[log.size() - 5],
              "[CurrentDateTimeUtil] Warning! 'deltaTimeMilliseconds' more than 10000 "
              "milliSeconds. New value is: 1000");
}

TEST_F(ServerClockTest, IgnoresTheSameStampAndRefusesNone) {
    const double stamp = deviceTime();
    Clock::setServerUTCDateTime(stamp);
    frameAfter(500);
    // Drops the lines of the first stamp, so that the check at the end sees only those of the
    // repeated and the refused ones.
    log.clear();
    Clock::setServerUTCDateTime(stamp);
    // 1e300 is finite, but no date. A refused stamp must throw before it changes anything, as the
    // clock still shows the 500 milliseconds passed since the good one.
    for (const double odd : {NaN, 1e300, -1e300})
        EXPECT_THROW(Clock::setServerUTCDateTime(odd), Error) << odd;
    EXPECT_EQ(Clock::getServerDateTime(), stamp + 500);
    EXPECT_THAT(log, ElementsAre());
}

TEST(DateTimer, ReportsAtOnceAndThenEachSecondAlsoPastItsEnd) {
    TestContext test;
    auto timer = make<DateTimer>();
    std::vector<double> left;
    timer->updated.add(unowned([&](DateTimer& countdown) { left.push_back(countdown.timeLeft()); }));
    timer->setEndDateTime(Clock::getServerDateTime() + 1500);
    timer->start();
    // Starting only schedules the first report, and nobody is told before the loop runs.
    EXPECT_THAT(left, ElementsAre());
    test.advance(2100);
    // Reports come at 0, 1000 and 2000, and 1500 minus each gives these values. The timer doesn't
    // stop at zero.
    EXPECT_THAT(left, ElementsAre(1500, 500, -500));
    timer->start();
    test.advance(1000);
    // The second start, at 2100, reports -600 and begins a new second from there. Had the old
    // rhythm gone on, a report of -1500 would stand in between.
    EXPECT_THAT(left, ElementsAre(1500, 500, -500, -600, -1600));
    timer->stop();
    test.advance(5000);
    EXPECT_EQ(left.size(), 5);
}

TEST(DateTimer, TellsNobodyWhileItsClockStandsStill) {
    TestLoop test;
    // The timer takes its time from this function, which always says 5, so after the first report
    // nothing changes. A delay of 10 lets it look many times within the second, still without an
    // update.
    auto timer = make<DateTimer>([] { return 5.0; });
    int updates = 0;
    timer->updated.add(unowned([&] { ++updates; }));
    timer->start();
    timer->setDelay(10);
    test.advance(1000);
    EXPECT_EQ(updates, 1);
    EXPECT_THROW(timer->setDelay(NaN), ArgumentError);
}

// Parts that are too large roll over: second 60 opens the next day, and month 13 with day 32
// becomes the first of February 2020. Missing parts are zero, and a month that can't be read
// counts as January. The result shows the hour as written, whatever offset follows it.
TEST(TimeUtil, ReadsAndWritesTheServersDates) {
    const struct {
        const char* text;
        const char* read; // in the basic form
    } cases[] = {
        {"2019-09-19T16:59:15Z", "20190919T165915Z"},
        {"20190919T165915Z", "20190919T165915Z"},
        {"2019-09-19T16:59:15.750+03:00", "20190919T165915Z"},
        {"2019-09-19", "20190919T000000Z"},
        {"2019-12-31T23:59:60", "20200101T000000Z"},
        {"2019-13-32", "20200201T000000Z"},
        {"2019-08-09T08:09", "20190809T080900Z"},
        {"1969-12-31T23:59:59Z", "19691231T235959Z"},
        {"2019??05", "20190105T000000Z"},
    };
    for (const auto& [text, read] : cases) {
        EXPECT_EQ(TimeUtil::formatBasicDateTimeIntoISO8601(TimeUtil::parseDateFromISO8601(text)), read)
            << text;
    }
    EXPECT_EQ(TimeUtil::parseDateFromISO8601("2001-09-09T01:46:40Z"), 1e12);
    // Milliseconds are cut off, not rounded: 999 more still give second 40.
    EXPECT_EQ(TimeUtil::formatBasicDateTimeIntoISO8601(1e12 + 999), "20010909T014640Z");
    EXPECT_THROW(TimeUtil::parseDateFromISO8601(nullptr), ArgumentError);
}

TEST(TimeUtil, ShowsTheDateUnlessItIsToday) {
    TestContext test;
    // The last check compares with literal English text, so the locale can't be left to an earlier
    // test.
    DateTimeFormatter::setLocaleID("en");
    const double now = Clock::getServerDateTime();
    const double yesterday = now - TimeUtil::MILLISECONDS_IN_DAY;
    // For today the date style is "none" and only the time is shown. A day earlier both appear.
    EXPECT_EQ(TimeUtil::formatDateTimeStamp(now), DateTimeFormatter::format(now, "none", "short"));
    EXPECT_EQ(TimeUtil::formatDateTimeStamp(yesterday),
              DateTimeFormatter::format(yesterday, "short", "short"));
    EXPECT_EQ(TimeUtil::formatDateFromISO8601("2019-09-19T12:00:00Z"), "9/19/19");
}

} // namespace
} // namespace poker::foundation
