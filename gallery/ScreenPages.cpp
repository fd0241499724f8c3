#include "Pages.h"
#include "assets/AssetUtil.h"
#include "game/screen/GameRoom.h"
#include "game/screen/GameView.h"
#include "game/view/GameObjectDescriptor.h"
#include "game/view/TableView.h"

// The screen of an open table.
namespace poker::gallery {

namespace {

Ref<game::GameView> gameScreen(GpuStage&) {
    Injector injector;
    injector.map<assets::AssetUtil>().toInstance(&assets::AssetUtil::getInstance);
    const auto layouts = injector.create<game::GameObjectDescriptor>();
    layouts->init();
    const auto view = make<game::GameView>();
    view->openRoom();
    game::TableView& table = view->room()->table();
    table.init(*layouts->determinePreferredMetaTable(9, false, false), layouts->measures());
    table.info().setName("Barcelona");
    table.info().setBlinds(50, 100);
    return view;
}

Ref<game::GameView> away(GpuStage& stage) {
    const auto view = gameScreen(stage);
    view->room()->showMovePlayerBackButton();
    view->room()->updateMovePlayerBackCountDownTime("02:59");
    return view;
}

const bool isAdded = addPages([] {
    return std::vector<Page>{{"game-screen", gameScreen}, {"game-screen-away", away}};
});

} // namespace

} // namespace poker::gallery
