#include <gtest/gtest.h>

#include "support/PlayedProgram.h"

using namespace poker;

namespace {

TEST(Hands, showTheServersChipsAtEachTurn) {
    PlayedProgram game;
    game.signIn();
    game.tap("play_now_type");
    game.tap("popups.buyIn.actionButton.play");
    while (game.player().statistics.handsPlayed < 10) {
        game.awaitTurn();
        game.tap("check_call_button_type");
    }
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
