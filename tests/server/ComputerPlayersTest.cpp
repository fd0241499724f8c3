#include "tables/ComputerPlayers.h"

#include <gtest/gtest.h>

#include "GameServer.h"
#include "support/TestLoop.h"
#include "tables/CashDealer.h"

namespace poker::server {
namespace {

struct ComputerPlayersTest : testing::Test {
    Json ask(const std::string& method, const Json& body) {
        for (const OperationRow& row : GameServer::operations()) {
            if (row.method == method) return row.run({*server, {.method = method, .body = body}, &anna});
        }
        throw Error("no operation " + method);
    }

    TestLoop loop;
    Ref<GameServer> server =
        make<GameServer>(GameServer::Settings{.broker = {.port = 0}, .httpPort = 0, .tables = {.seed = 5}});
    Player& anna = server->world.playerBySocialId("LOCAL", "anna");
};

TEST_F(ComputerPlayersTest, SomethingThatTheyWereGivenIsAlwaysOnShow) {
    const auto shown = [&](const Player& player) {
        return ask("getUserPresents", Json::object({{"targetUserId", player.globalUserId}}))["presents"];
    };
    anna.globalUserId = "anna";
    anna.chips() = 1e6;
    Player* popular = &server->tables->computers.meet();
    while (shown(*popular).items().empty())
        popular = &server->tables->computers.meet();
    ask("sendPresent", Json::object({{"targetUserId", "anna"}, {"presentId", 1}}));
    EXPECT_EQ(shown(anna).items().size(), 1U);
    const Json before = shown(*popular);
    EXPECT_EQ(toJson(shown(*popular)), toJson(before));
    loop.clock->wallStart += 25 * 3600'000.0;
    EXPECT_TRUE(shown(anna).items().empty());
    ASSERT_EQ(shown(*popular).items().size(), before.items().size());
    EXPECT_GT(shown(*popular).items()[0]["id"].number(), before.items()[0]["id"].number());
}

TEST_F(ComputerPlayersTest, WhoLeavesALargeTableGivesItsLoanBack) {
    ComputerPlayers& computers = server->tables->computers;
    Player& player = computers.meet();
    const double savings = player.chips();
    computers.summon(player, 10'000'000);
    EXPECT_EQ(player.chips(), 1e8);
    EXPECT_EQ(server->tables->chipsOf(player), savings) << "what he keeps if the server ends now";
    player.chips() = 5;
    computers.dismiss(player);
    EXPECT_EQ(player.chips(), savings);
}

} // namespace
} // namespace poker::server
