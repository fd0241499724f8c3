#include <gtest/gtest.h>

#include "support/PlayedProgram.h"

using namespace poker;

namespace {

// What the lobby asks for, beyond what a player can't do without.
const std::vector<std::string> QUESTIONS{"getAllGoods",
                                         "getAwardInfo",
                                         "getBonusConfig",
                                         "getMissedNotifications",
                                         "getPokerFriendsGlobalIds",
                                         "getRoomLastMessages",
                                         "getSaleGoodsNew",
                                         "getTableByGUID",
                                         "getTablesByListGUID",
                                         "getUsersOnlineList",
                                         "getUsersAvatarList",
                                         "validateRegistrationSitNGo"};

TEST(Lobby, worksWhateverTheServerAnswers) {
    using server::Script;
    const std::vector<Script> kinds{
        {.isFailed = true}, {.body = Json::object()}, {.body = Json("odd")}, {.isHeld = true}};
    PlayedProgram game;
    for (std::size_t i = 0; i < QUESTIONS.size(); ++i) {
        Script play = kinds[i % kinds.size()];
        play.method = QUESTIONS[i];
        play.times = 3;
        game.server->play(play);
    }
    game.signIn();
    game.pass(30);
    game.server->release();
    while (!game.find("play_now_type")) // windows that opened by themselves
        game.pressKey(SDLK_ESCAPE);
    game.tap("play_now_type");
    game.await("popups.buyIn.actionButton.play");
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
