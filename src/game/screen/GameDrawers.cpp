#include "game/screen/GameDrawers.h"

#include "display/GpuStage.h"
#include "game/screen/GameSidePanelView.h"
#include "game/screen/GameView.h"

namespace poker::game {

GameDrawers::GameDrawers() : game_(make<GameView>()), sidePanel_(make<GameSidePanelView>()) {
    setContent(game_);
    setLeftDrawer(sidePanel_);
    game_->listen(GameViewEvent::LEFT_DRAWER_TOGGLE, this, [this] { toggleLeftDrawer(); });
    game_->listen(GameViewEvent::LEFT_DRAWER_TOGGLE_WITH_BACK_BUTTON, this, [this] {
        sidePanel_->delayedBlinkExitButton();
        toggleLeftDrawer();
    });
    listen(ControlEvent::OPEN, this, [this] {
        sidePanel_->onOpenDrawer();
        game_->raise(ControlEvent::OPEN);
    });
    listen(ControlEvent::CLOSE, this, [this] {
        sidePanel_->onCloseDrawer();
        game_->raise(ControlEvent::CLOSE);
    });
}

void GameDrawers::onAddedToStage() {
    Drawers::onAddedToStage();
    stage()->listen(DisplayEvent::RESIZE, this, [this] { invalidate(SIZE); });
}

} // namespace poker::game
