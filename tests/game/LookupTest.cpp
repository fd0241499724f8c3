#include <gtest/gtest.h>

#include "game/flow/RestoreGame.h"
#include "game/flow/TableLookups.h"
#include "popup/IPopupManager.h"
#include "support/TestPlayer.h"
#include "table/EnterGameEvent.h"

using namespace poker;
using namespace poker::game;

namespace {

constexpr const char* TABLE =
    R"({"table":{"id":7,"pokerType":"HOLDEM","gameType":"REGULAR","placesCount":5}})";

TEST(Lookups, thePlayerFollowsHisTourneyButNotToATableThatHasJustFailed) {
    for (const int failed : {0, 7}) {
        TestPlayer test;
        test.injector().unmap<popup::IPopupManager>(); // there is no screen
        test.commands().run<CheckCurrentGameAndReplace>(payload(failed).withName("failedTableId"));
        EXPECT_EQ(test.game.asked, R"(getTableByGUID {"guid":"me"})");
        test.game.answer(TABLE);
        EXPECT_EQ(test.game.questions, failed ? 1 : 2) << "the second one is for the way to the table";
    }
}

TEST(Lookups, aTableByItsIdIsAskedForThreeTimes) {
    for (const bool isFound : {true, false}) {
        TestPlayer test;
        const auto load = make<GetTableByIdCommand::Load>();
        test.commands().run<GetTableByIdCommand>(7, load);
        test.advance(10'000);
        EXPECT_FALSE(load->isCompleted());
        isFound ? test.game.answer(TABLE) : test.game.answer("{}");
        EXPECT_EQ(test.game.questions, 3);
        EXPECT_EQ(load->isResolved(), isFound);
        EXPECT_EQ(load->isRejected(), !isFound);
    }
}

} // namespace
