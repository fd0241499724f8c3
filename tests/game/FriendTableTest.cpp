#include <gtest/gtest.h>

#include "game/flow/GoToFriendTableCommand.h"
#include "game/flow/TableEntryLock.h"
#include "player/user/UserService.h"
#include "support/TestPlayer.h"
#include "support/TestWindow.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "table/TableFactory.h"
#include "tourney/SnGTourneyGameService.h"

using namespace poker;

namespace {

// Where the way to a friend leads depends on what he plays.
TEST(FriendTable, isEnteredOrShowsItsTourney) {
    TestPlayer test;
    TestWindow<popup::TourneyInfoOpening> info{test};
    TestWindow<popup::RegisteredTourneyOpening> own{test};
    test.get<game::TableEntryLock>()->close();
    Text followed;
    test.bus().listen(table::EnterGameEvent::ENTER_GAME, unowned([&](table::EnterGameEvent& event) {
                          followed = event.tablePayload()->criteria()->byGuid;
                      }));
    const auto go = [&](const char* gameType, int tableId) {
        const auto anna = test.get<player::UserService>()->getOrCreateUserFriendModel("anna");
        anna->changeTable({.gameType = gameType, .tableId = tableId, .tableName = "Etna"});
        test.commands().run<game::GoToFriendTableCommand>(anna);
    };
    const table::TableContract five{.id = 5,
                                    .minBlind = 50,
                                    .minDeposit = 500,
                                    .pokerType = "HOLDEM",
                                    .gameType = "SIT_N_GO",
                                    .placesCount = 5,
                                    .tourneyStatus = "REGISTRATION",
                                    .sngType = "CLASSIC",
                                    .prizes = "1000"};
    tourney::ValidateSnGTourneyModel found;
    found.tourneyContract = table::TourneyValidateContract{.status = "REGISTRATION"};
    found.tourneyTableModel =
        test.get<table::TableFactory>()->getTableByContract(five).as<table::TourneyTableModel>();
    test.get<tourney::SnGTourneyGameService>()->validateCompleteWithTourney(found);
    go("SIT_N_GO", 5);
    EXPECT_EQ(own.openings.size(), 1u);
    go("SIT_N_GO", 6);
    ASSERT_EQ(info.openings.size(), 1u);
    EXPECT_EQ(info.openings[0].tableName, "Etna");
    EXPECT_THROW(go("SHOOTOUT", 6), Error);
    EXPECT_TRUE(followed.isNone());
    go("REGULAR", 6);
    EXPECT_EQ(followed, "anna");
}

} // namespace
