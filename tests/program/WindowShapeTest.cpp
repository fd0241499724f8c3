#include <gtest/gtest.h>

#include "application/view/MainViewContainer.h"
#include "application/view/PreloaderView.h"
#include "game/screen/GameRoom.h"
#include "game/view/TableView.h"
#include "social/SocialModel.h"
#include "support/PlayedProgram.h"

using namespace poker;
using namespace keys;

namespace {

constexpr double WIDE = 832;
constexpr double NARROW = 512;

// All of it is on the stage, and its middle where the stage has its own.
void expectFelt(PlayedProgram& game, const std::string& when) {
    game.savePicture(when);
    const auto rooms = PlayedProgram::all<game::GameRoom>(game.stage());
    ASSERT_EQ(rooms.size(), 1U) << when;
    const Rectangle felt = rooms[0]->table().info().boundsIn(game.stage());
    EXPECT_NEAR(felt.x + felt.width / 2, game.stage().stageWidth() / 2, 1) << when;
    EXPECT_NEAR(felt.width, std::min(0.7 * game.stage().stageWidth(), 477.0), 3) << when;
}

// In a narrow window they take two lines.
void expectThanks(PlayedProgram& game) {
    const std::string thanks = "Thank you, Konstantin Konstanti...! Good luck at this table!";
    PlayedProgram::all<game::TableView>(game.stage()).at(0)->showCroupierSpeech(thanks);
    game.reshapeWindow(WIDE);
    game.savePicture("thanks");
    std::vector<Label*> shown = PlayedProgram::all<Label>(game.stage());
    std::erase_if(shown, [&](const Label* label) { return label->text() != thanks; });
    ASSERT_EQ(shown.size(), 1U);
    EXPECT_GE(shown[0]->boundsIn(game.stage()).y, 0);
}

TEST(WindowShape, IsThatOfAllScreens) {
    PlayedProgram game;
    const auto width = [&] { return game.stage().stageWidth(); };
    game.reshapeWindow(NARROW);
    EXPECT_EQ(width(), NARROW);
    game.savePicture("sign-in-narrow");
    game.signIn();
    for (const double shape : {NARROW, WIDE}) {
        game.reshapeWindow(shape);
        EXPECT_EQ(width(), shape);
        game.savePicture("lobby-" + std::to_string(static_cast<int>(shape)));
        const Control& settings = game.await("button_settings_triggered");
        EXPECT_GT(settings.boundsIn(game.stage()).right(), 0.7 * shape);
    }
    game.tap(PLAY_NOW);
    game.await(BUY_IN);
    expectFelt(game, "opened-wide");
    game.reshapeWindow(NARROW);
    game.tap(BUY_IN); // still in the middle
    game.awaitTurn();
    expectFelt(game, "opened-wide-now-narrow");
    EXPECT_EQ(game.shownChips(), game.trueChips());
    game.reshapeWindow(300);
    EXPECT_GE(game.await(FOLD).boundsIn(game.stage()).x, 0) << "no window hides the keys";
    game.reshapeWindow(NARROW);
    game.awaitTurn();
    expectThanks(game);
    game.reshapeWindow(NARROW);
    game.awaitTurn();
    game.tap(CALL);
    game.turnPage(true);
    game.pass(10);
    expectFelt(game, "opened-narrow");
    game.reshapeWindow(WIDE);
    expectFelt(game, "opened-narrow-now-wide");
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

// A page that has been open for long looks like one that opens now, and its picture is as large as the
// window's.
TEST(WindowShape, LeavesTheSignInPageSharp) {
    PlayedProgram game;
    game.await("Local");
    struct {
        int width, height;
        int shownHeight; // without the bars
    } const windows[] = {{960, 540, 540}, {1280, 720, 720}, {601, 333, 333}, {400, 600, 320}};
    for (const auto& [width, height, shownHeight] : windows) {
        SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), width, height);
        game.pass(1);
        const std::string size = std::to_string(width) + "x" + std::to_string(height);
        game.savePicture("sign-in-" + size);
        const Bitmap used = game.stage().toBitmap();
        EXPECT_EQ(used.width, width);
        EXPECT_EQ(used.height, shownHeight);

        const auto page = make<application::PreloaderView>();
        PlayedProgram::all<application::MainViewContainer>(game.stage()).at(0)->replace(page);
        page->showProgress(false);
        page->showSocialAuthPanel(game.get<social::SocialModel>()->authTypes());
        game.pass(0.1);
        EXPECT_TRUE(used.pixels == game.stage().toBitmap().pixels) << size;
    }
}

} // namespace
