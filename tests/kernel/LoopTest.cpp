/*
 * Checks the loop's timers and background work against a test clock that moves only when a test
 * moves it. Timers run through advance() and settle(), whereas background work uses real threads
 * and is awaited with waitFor(). Errors that nobody handles are collected in uncaught, and one
 * failing callback must not stop the others.
 */
#include "kernel/Loop.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <thread>

#include "kernel/Background.h"
#include "support/TestLoop.h"

namespace poker {
namespace {

using testing::ElementsAre;

TEST(Timer, TicksOnceAfterAStallAndCompletesAfterItsLastTick) {
    TestLoop test;
    Timer timer(1000, 3);
    std::vector<double> ticks;
    timer.ticked.add(unowned([&] { ticks.push_back(test.loop.time()); }));
    timer.completed.add(unowned([&] { ticks.push_back(-1); }));
    timer.start();
    test.advance(1000);
    // Moves the clock without running the loop. The 60 missed seconds give one tick at 61000, not
    // sixty, and the next follows a full delay later at 62000. That makes three ticks, so the
    // timer completes, marked by -1.
    test.clock->time += 60000; // the machine slept
    test.settle();
    test.advance(1000);
    EXPECT_THAT(ticks, ElementsAre(1000, 61000, 62000, -1));
}

TEST(Timer, EndsWithItsOwnerAndTakesANewDelayAtOnce) {
    TestLoop test;
    int ticks = 0;
    auto timer = make<Timer>(1000);
    timer->ticked.add(unowned([&] { ++ticks; }));
    timer->start();
    // The running wait of 1000 is replaced at once, so 25 ms hold two ticks, at 10 and at 20.
    timer->setDelay(10);
    test.advance(25);
    EXPECT_EQ(ticks, 2);
    timer = nullptr;
    test.advance(5000);
    EXPECT_EQ(ticks, 2);
}

TEST(Background, StreamsKeepTheirOrder) {
    TestLoop test;
    std::vector<int> done;
    for (int i = 0; i < 20; ++i) {
        inOrder<int>(
            [i] {
                // The pauses of 0, 1 and 2 ms would let later pieces overtake earlier ones if they
                // ran side by side.
                std::this_thread::sleep_for(std::chrono::milliseconds(i % 3));
                return i;
            },
            unowned([&](int number) { done.push_back(number); }));
    }
    EXPECT_TRUE(test.waitFor([&] { return done.size() == 20; }));
    EXPECT_TRUE(std::is_sorted(done.begin(), done.end()));
}

TEST(Background, AnErrorOfTheWorkEndsOnlyThatWork) {
    TestLoop test;
    std::string told;
    // The comma and the 0 give the expression the type int, which the function has to return.
    const std::function<int()> fail = [] { return throw Error("no room"), 0; };
    const Callback<const int&> done = unowned([&](int number) { told += std::to_string(number); });
    inOrder<int>(fail, done);
    // The same failure with an error handler goes to that handler, and without one to uncaught,
    // which therefore holds a single entry.
    inBackground<int>(fail, done, unowned([&](const Ref<Error>& error) { told += error->message(); }));
    EXPECT_TRUE(test.waitFor([&] { return !told.empty() && !test.uncaught.empty(); }));
    inOrder<int>([] { return 7; }, done);
    EXPECT_TRUE(test.waitFor([&] { return told == "no room7"; })) << told;
    EXPECT_THAT(test.uncaught, ElementsAre("Error: no room"));
}

struct Command : Object {
    // Lets a pending callback keep its command alive. start() drops its own reference on return,
    // so from then on the timer alone holds the command.
    static constexpr bool livesWhileWaiting = true;
};

TEST(Loop, ATimerThatHasEndedLetsGoOfItsOwner) {
    TestLoop test;
    const auto start = [&] {
        const auto command = make<Command>();
        const auto timer = test.loop.after(30'000, bind(command.get(), [] {}));
        return std::pair(Weak<Command>(command.get()), timer);
    };
    const auto [silenced, first] = start();
    const auto [stopped, second] = start();
    const auto [waiting, third] = start();
    silenced.lock()->endSubscriptions();
    // Removing a timer must free its command too, not only firing it: the second is gone after
    // settling, while the third lives until its 30 seconds are up.
    second->remove();
    test.settle();
    EXPECT_FALSE(stopped.lock());
    EXPECT_TRUE(waiting.lock());
    test.advance(30'000);
    EXPECT_FALSE(waiting.lock());
}

TEST(Loop, AnUncaughtErrorEndsOnlyItsTurn) {
    TestLoop test;
    int later = 0;
    test.loop.after(5, [] { throw ArgumentError("Delay 'x' is not valid"); });
    // Due at the same moment as the one that throws, and it must still run.
    test.loop.after(5, unowned([&] { ++later; }));
    test.advance(5);
    EXPECT_EQ(later, 1);
    EXPECT_THAT(test.uncaught, ElementsAre("ArgumentError: Delay 'x' is not valid"));
}

} // namespace
} // namespace poker
