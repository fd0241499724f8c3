/*
 * Fixes when and to whom a Deferred tells its outcome. Handlers wait for the end of the turn, the
 * first outcome stands, and a rejection passes by the plain handlers to reach otherwise().
 */
#include "kernel/Promise.h"

#include <gmock/gmock.h>

#include "support/TestLoop.h"

namespace poker {
namespace {

using testing::ElementsAre;

TEST(Promise, TellsItsCallersAfterTheTurnInOrderAndOnce) {
    TestLoop test;
    std::vector<std::string> told;
    auto load = make<Deferred<std::string>>();
    Promise<std::string> first = load->promise();
    first.then(unowned([&](const std::string& value) { told.push_back("first " + value); }));
    Promise<std::string> second = load->promise();
    second.then(unowned([&] { told.push_back("second"); }));
    Promise<std::string> third = load->promise();
    // A handler that throws doesn't break the chain behind it: "third" is still told, and the
    // error ends up in uncaught.
    third.then(unowned([&] { throw Error("a broken handler"); })).then(unowned([&] {
        told.push_back("third");
    }));

    test.loop.turn([&] {
        load->resolve("cards");
        load->reject(make<Error>("too late"));
        EXPECT_TRUE(told.empty());
        // The value is already set here, but handlers haven't run yet, so cancelling still
        // silences this one.
        second.cancel();
    });
    EXPECT_THAT(told, ElementsAre("first cards", "third"));
    EXPECT_THAT(test.uncaught, ElementsAre("Error: a broken handler"));

    // A handler added after the outcome isn't called on the spot either. The count stays at 2
    // until the loop settles.
    load->promise().then(unowned([&] { told.push_back("late"); }));
    EXPECT_EQ(told.size(), 2);
    test.settle();
    EXPECT_EQ(told.back(), "late");
}

TEST(Promise, RejectionReachesOnlyErrorHandlers) {
    TestLoop test;
    auto load = make<Deferred<>>();
    std::string message;
    load->promise().then([] { FAIL(); }).otherwise(unowned([&](const Ref<Error>& error) {
        message = error->message();
    }));
    load->reject(make<ArgumentError>("Invalid config"));
    test.settle();
    EXPECT_EQ(message, "Invalid config");
    EXPECT_TRUE(load->isRejected());
    EXPECT_FALSE(load->isResolved());
}

} // namespace
} // namespace poker
