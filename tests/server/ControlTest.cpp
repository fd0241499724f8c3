#include <gmock/gmock.h>

#include "GameServer.h"
#include "support/TestLoop.h"

namespace poker::server {
namespace {

using Order = std::map<std::string, std::string>;

TEST(ControlTest, RefusesWhatItDoesNotUnderstand) {
    TestLoop loop;
    const auto server =
        make<GameServer>(GameServer::Settings{.broker = {.port = 0}, .httpPort = 0, .tables = {.seed = 5}});
    const std::pair<const char*, Order> wrongs[] = {
        {"unknown order: do=", {}},
        {"unknown order: do=", {{"method", "authUser"}}},
        {"unknown order: do=hodl", {{"method", "authUser"}, {"do", "hodl"}}},
        {"unknown method: authuser", {{"method", "authuser"}, {"do", "hold"}}},
        {"unknown method: ", {{"do", "drop"}}},
        {"no player Nobody", {{"do", "chips"}, {"player", "Nobody"}}},
        {"no player Nobody", {{"do", "whisper"}, {"player", "Nobody"}, {"to", "Marta"}, {"text", "Hi"}}},
        {"no player ", {{"do", "ban"}}},
        {"amount should be a number, not \"1k\"", {{"do", "chips"}, {"amount", "1k"}}},
        {"day should be a number, not \"\"", {{"do", "day"}}},
        {"bonus is missing", {{"do", "collected"}, {"minutes", "5"}}},
        {"provider is missing", {{"do", "push"}, {"key", "31"}}},
        {"no combination of three symbols: 17", {{"do", "combination"}, {"next", "17"}}},
        {"no table 7", {{"do", "fill"}, {"tourney", "7000"}}},
    };
    for (const auto& [answer, order] : wrongs) {
        const HttpResponse response = server->control({.path = "/control", .query = order});
        EXPECT_EQ(response.status, 400) << answer;
        EXPECT_THAT(response.body, testing::StartsWith(answer));
    }
    for (const Order& order : {Order{{"do", "hold"}, {"method", "authUser"}},
                               {{"do", "late"}, {"method", "media/connect"}},
                               {{"do", "answer"}, {"method", "getTop"}, {"body", "{}"}},
                               {{"do", "fill"}, {"tourney", "1001"}}}) {
        const HttpResponse response = server->control({.path = "/control", .query = order});
        EXPECT_EQ(std::pair(response.status, response.body), std::pair(200, std::string("done\n")));
    }
}

} // namespace
} // namespace poker::server
