#include <gtest/gtest.h>

#include "support/Flavour.h"
#include "support/PlayedProgram.h"

using namespace poker;
using namespace keys;

namespace {

// Run by scripts/pictures only: the lobby, and a hand in which the player has to decide.
TEST(Readme, showsTheGame) {
    const Flavour flavour(2, "production"); // as players see it
    PlayedProgram game;
    game.signIn();
    game.pass(10); // all faces are there
    game.savePicture("lobby");
    game.tap(PLAY_NOW);
    game.tap(BUY_IN);
    const auto isWorthAPicture = [&] {
        const server::Hand& hand = *game.table()->table().hand;
        return hand.board().size() >= 3 && hand.playersLeft() >= 4;
    };
    for (game.awaitTurn(); !isWorthAPicture(); game.awaitTurn())
        game.tap(CALL);
    game.pass(1);
    game.savePicture("table");
}

} // namespace
