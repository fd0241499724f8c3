/*
 * Registers pages that show an open table: the game view alone, with its move-back button and
 * countdown, inside its drawers, and simulated for several sizes and kinds of table. The first
 * three share showTable(), which opens the room and sets up its table; the simulated ones hand
 * their settings to a scene instead. Registration happens while the program's globals are
 * initialised.
 */
#include "Pages.h"
#include "TableLayouts.h"
#include "game/screen/GameDrawers.h"
#include "game/screen/GameRoom.h"
#include "game/screen/GameView.h"
#include "game/view/TableView.h"
#include "hands/SimulatedScene.h"

// The screen of an open table.
namespace poker::gallery {

namespace {

void showTable(game::GameView& view) {
    // The room is opened first, as the table is reached through it.
    view.openRoom();
    game::TableView& table = view.room()->table();
    table.init(*tableLayouts()->determinePreferredMetaTable(9, false, false));
    table.info().setName("Barcelona");
    table.info().setBlinds(50, 100);
}

Ref<game::GameView> gameScreen() {
    const auto view = make<game::GameView>();
    showTable(*view);
    return view;
}

Ref<game::GameDrawers> drawer() {
    const auto drawers = make<game::GameDrawers>();
    // The drawers bring their own game view, so the table is set up in that one.
    showTable(drawers->game());
    drawers->setLeftDrawerOpen(true, 0);
    return drawers;
}

Ref<game::GameView> away() {
    const auto view = gameScreen();
    view->room()->showMovePlayerBackButton();
    view->room()->updateMovePlayerBackCountDownTime("02:59");
    return view;
}

const bool isAdded = addPages([] {
    std::vector<Page> all{{"game-screen", gameScreen},
                          {"game-screen-away", away, EACH_LANGUAGE},
                          {"game-screen-drawer", drawer, EACH_LANGUAGE}};
    // Each layout, once with two cards for everybody, once with four.
    for (const int seats : {2, 5, 9}) {
        // 3 sizes by 3 looks by 2 types make 18 pages, from "simulated-2-HOLDEM" to
        // "simulated-9-vip-OMAHA". A VIP table is a video table too, since its look isn't empty.
        for (const std::string look : {"", "-video", "-vip"}) {
            for (const std::string type : {"HOLDEM", "OMAHA"}) {
                // Captured as copies, because the loop variables are gone when the page is made.
                all.push_back({"simulated-" + std::to_string(seats) + look + "-" + type, [=] {
                                   return make<SimulatedScene>(
                                       application::SimulateGameVO{.pokerType = type,
                                                                   .placeType = seats,
                                                                   .isVideo = !look.empty(),
                                                                   .isVIP = look == "-vip",
                                                                   .tableName = "Barcelona",
                                                                   .betAmount = 1200,
                                                                   .potAmount = 34'500});
                               }});
            }
        }
    }
    return all;
});

} // namespace

} // namespace poker::gallery
