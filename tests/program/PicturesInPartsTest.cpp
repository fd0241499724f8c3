#include "support/PicturesInParts.h"

#include <gtest/gtest.h>

#include <random>

#include "display/Png.h"
#include "support/PlayedProgram.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"

using namespace poker;

namespace {

// Somebody who touches whatever he sees, and waits for nothing. STEPS=1000 lets him stay for long.
TEST(PicturesInParts, showLobbyTablesWindowsListsAndFacesWithoutATrace) {
    constexpr int VIDEO_TABLE = 3;
    PlayedProgram game;
    game.signIn();
    game.player().chips() = 1e9;
    const char* wanted = std::getenv("STEPS");
    const int steps = wanted ? std::atoi(wanted) : 60;
    std::minstd_rand random(1);
    const auto below = [&random](std::size_t end) { return random() % end; };
    const auto somewhere = [&] {
        return Point{static_cast<double>(below(683)), static_cast<double>(below(384))};
    };

    int width = 0;
    int height = 0;
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);
    PicturesInParts pictures(width, height);
    for (int step = 0; step < steps; ++step) {
        const auto buttons = seen<Button>(game.stage());
        if (Control* const signIn = game.find("Local")) {
            game.tap(*signIn);
        } else if (step % 30 == 15) {
            game.get<EventDispatcher>()->raise(
                table::EnterGameEvent::ENTER_GAME,
                table::EnterGameTablePayload::withTableID(step % 60 == 15 ? VIDEO_TABLE : 1));
            game.pass(3);
        } else if (const std::size_t deed = below(10); deed < 6 && !buttons.empty()) {
            game.tap(*buttons[below(buttons.size())]);
        } else if (deed < 8) {
            game.drag(somewhere(), somewhere());
        } else {
            game.pressKey(SDLK_ESCAPE);
        }
        for (int frame = 0; frame < 4; ++frame) {
            game.pass(0.02 * static_cast<double>(1 + below(20)));
            const auto [inParts, whole] = pictures.draw(game.stage());
            if (inParts.pixels == whole.pixels) continue;
            const std::string folder = std::filesystem::temp_directory_path().string();
            writePng(folder + "/in-parts.png", inParts);
            writePng(folder + "/whole.png", whole);
            FAIL() << "step " << step << ": see in-parts.png and whole.png, upside down, in " << folder;
        }
    }
}

} // namespace
