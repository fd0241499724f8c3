#include <gtest/gtest.h>

#include "support/Platform.h"
#include "support/PlayedProgram.h"

using namespace poker;

namespace {

// As a page shows it, with no page around it.
TEST(Browser, ShowsTheProgramsOwnPictures) {
    const Platform browser({"LNX 32,0,0,89", "Linux", "Desktop", false});
    PlayedProgram game;
    game.signIn();
    game.savePicture("browser-lobby");
    game.tap(keys::PLAY_NOW);
    game.tap(keys::BUY_IN);
    game.awaitTurn();
    game.savePicture("browser-table");
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
