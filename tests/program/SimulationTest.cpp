#include <gtest/gtest.h>

#include <set>

#include "game/view/cards/Card.h"
#include "support/PlayedProgram.h"

using namespace poker;

namespace {

void command(PlayedProgram& game, const char* line) {
    game.pressKey(SDLK_F12);
    game.type(line);
    game.pressKey(SDLK_RETURN);
    game.pressKey(SDLK_F12);
}

// What a developer opens without the server outlives the connection to it.
TEST(SimulatedTable, comesBackAfterALostConnection) {
    PlayedProgram game;
    game.signIn();
    command(game, "/tests");
    game.tap("Game");
    game.tap("Poker type");
    game.tap("HOLDEM");
    game.tap("Place type");
    game.tap("NINE");
    game.drag({350, 300}, {350, 100});
    game.tap("Simulate");
    game.pass(5);
    const auto chips = game.shownChips();
    EXPECT_EQ(chips.size(), 9U);
    std::set<int> cards;
    for (const game::Card* card : game.all<game::Card>(game.stage())) {
        if (!card->isOpen()) continue;
        EXPECT_TRUE(cards::CardModel::isOpen(card->value())) << card->value();
        EXPECT_TRUE(cards.insert(card->value()).second) << card->value() << " lies there twice";
    }
    EXPECT_EQ(cards.size(), 5U + 9 * 2);
    command(game, "/dc");
    game.pass(20);
    game.savePicture("simulated");
    EXPECT_EQ(game.shownChips(), chips);
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
