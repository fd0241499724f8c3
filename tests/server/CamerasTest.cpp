#include "Cameras.h"

#include <gtest/gtest.h>

#include "GameServer.h"
#include "support/TestLoop.h"
#include "tables/Tourney.h"

namespace poker::server {
namespace {

TEST(CamerasTest, TellATourneysBlindsInHundreds) {
    TestLoop loop;
    const auto server =
        make<GameServer>(GameServer::Settings{.broker = {.port = 0}, .httpPort = 0, .tables = {.seed = 5}});
    const auto blindAt = [&](const Dealer& dealer) {
        return server->cameras->at(dealer).at(0).tableMinBlind;
    };
    EXPECT_EQ(blindAt(server->tables->byId(3)), 50);
    for (const auto& tourney : server->tables->tourneys()) {
        if (!tourney->kind.table.isVideo) continue;
        tourney->fill();
        loop.settle();
        EXPECT_EQ(100 * blindAt(*tourney->dealers()[0]), tourney->kind.table.stakes.smallBlind);
    }
}

} // namespace
} // namespace poker::server
