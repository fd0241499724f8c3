#include "PlayerFile.h"

#include <gtest/gtest.h>

#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "support/RandomGuest.h"
#include "support/TestLoop.h"
#include "tables/Tourney.h"

namespace poker::server {
namespace {

TEST(PlayerFileTest, WhoHasWonPlaysOnWithIt) {
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("players" + std::to_string(getpid()));
    const std::string path = folder / "state" / "players.json";
    TestLoop loop;
    {
        World world;
        loadPlayers(world, path); // the first start
        const auto tables = make<Tables>(world, TableSettings{.seed = 5});
        RandomGuest guest(world, "anna");
        Player& anna = guest.player();
        anna.social = Json::object({{"nickName", "Anna"}});
        anna.chosenNickName = "Anna \"Ace\"";
        anna.chips() = 123456;
        anna.balances[3] = 7;
        anna.collectedBonuses["HOUR"] = 1798061785000;
        Dealer& dealer = tables->byId(1);
        dealer.reserve(dealer.table().freeSeat(), anna);
        dealer.sitDown(anna, 5000);
        tables->tourneys().front()->enter(anna);
        loop.advance(5000); // into the middle of a hand
        ASSERT_TRUE(dealer.table().hand);
        savePlayers(*tables, world, path);
    }
    World world;
    loadPlayers(world, path);
    ASSERT_EQ(world.players.size(), 1U) << "computer players are invited anew";
    Player& anna = world.playerBySocialId("LOCAL", "anna");
    EXPECT_EQ(anna.globalUserId, "anna");
    anna.social = Json::object({{"nickName", "Anna"}}); // as with each sign-in
    EXPECT_EQ(anna.nickName(), "Anna \"Ace\"");
    EXPECT_EQ(anna.chips(), 123456) << "also what lay on tables";
    EXPECT_EQ(anna.balances[3], 7);
    EXPECT_EQ(anna.collectedBonuses["HOUR"], 1798061785000) << "a new start pays no second one";

    std::ofstream(path) << "{\"players\":[{";
    World empty;
    loadPlayers(empty, path);
    EXPECT_TRUE(empty.players.empty());
    EXPECT_TRUE(std::filesystem::exists(path + ".damaged"));
    std::filesystem::remove_all(folder);
}

} // namespace
} // namespace poker::server
