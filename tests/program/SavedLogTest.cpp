#include <gtest/gtest.h>

#include "runtime/Folders.h"
#include "support/PlayedProgram.h"

using namespace poker;

namespace {

TEST(SavedLog, ComesWithBothLowerCornersHeldAndSaysSo) {
    PlayedProgram game;
    game.signIn();
    SDL_SetModState(static_cast<SDL_Keymod>(KMOD_LCTRL | KMOD_LSHIFT));
    game.hold({3, 381}, 2.5);
    SDL_SetModState(KMOD_NONE);
    const auto isTold = [&] {
        return seenTexts(game.stage()).find("Logs save complete") != std::string::npos;
    };
    EXPECT_TRUE(game.waitFor(isTold, 3));
    game.savePicture("log-saved");
    EXPECT_FALSE(std::filesystem::is_empty(Folders::current().desktop / "zo-log"));
    game.pass(5);
    EXPECT_FALSE(isTold());
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
