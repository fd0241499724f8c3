#include "GalleryTheme.h"
#include "Pages.h"
#include "TableLayouts.h"
#include "game/screen/GameDrawers.h"
#include "game/screen/GameRoom.h"
#include "game/screen/GameView.h"
#include "game/view/TableView.h"

// The screen of an open table.
namespace poker::gallery {

namespace {

void showTable(game::GameView& view) {
    const auto layouts = tableLayouts();
    view.openRoom();
    game::TableView& table = view.room()->table();
    table.init(*layouts->determinePreferredMetaTable(9, false, false), layouts->measures());
    table.info().setName("Barcelona");
    table.info().setBlinds(50, 100);
}

Ref<game::GameView> gameScreen(GpuStage&) {
    const auto view = make<game::GameView>();
    showTable(*view);
    return view;
}

Ref<game::GameDrawers> drawer(GpuStage&) {
    const auto drawers = make<game::GameDrawers>();
    showTable(drawers->game());
    drawers->setLeftDrawerOpen(true, 0);
    return drawers;
}

Ref<game::GameView> away(GpuStage& stage) {
    const auto view = gameScreen(stage);
    view->room()->showMovePlayerBackButton();
    view->room()->updateMovePlayerBackCountDownTime("02:59");
    return view;
}

const bool isAdded = addPages([] {
    std::vector<Page> all{{"game-screen", gameScreen}, {"game-screen-away", away}};
    for (const std::string code : {"ru", "de", "es", "tr", "it", "fr", "en"}) {
        all.push_back({"game-screen-drawer-" + code, [code](GpuStage& stage) {
                           speak(code);
                           return drawer(stage);
                       }});
    }
    return all;
});

} // namespace

} // namespace poker::gallery
