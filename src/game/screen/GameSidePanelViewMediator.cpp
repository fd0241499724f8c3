#include "game/screen/GameSidePanelViewMediator.h"

#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/SeatCommands.h"
#include "game/popups/PopupRebuyView.h"
#include "game/screen/Screenshot.h"
#include "kit/Drawers.h"
#include "player/user/UserService.h"
#include "popup/PopupManager.h"
#include "table/GameEvent.h"

namespace poker::game {

using foundation::ApplicationEvent;
using table::GameEvent;

void GameSidePanelViewMediator::initialize() {
    view->listen(GameSidePanelView::ON_BUTTON_EXIT_TRIGGERED, this, &GameSidePanelViewMediator::exit);
    view->listen(GameSidePanelView::ON_BUTTON_LEAVE_TRIGGERED, this,
                 [this] { bus->raise(GameEvent::ON_LEAVE_PLACE, game_); });
    view->listen(GameSidePanelView::ON_BUTTON_AWAY_TRIGGERED, this, &GameSidePanelViewMediator::moveAway);
    view->listen(GameSidePanelView::ON_BUTTON_REBUY_TRIGGERED, this,
                 [this] { popups->showPopup<PopupRebuyView>(); });
    view->listen(GameSidePanelView::ON_BUTTON_SETTINGS_TRIGGERED, this, [this] { settings->open(); });
    view->listen(GameSidePanelView::ON_BUTTON_SCREENSHOT_TRIGGERED, this,
                 &GameSidePanelViewMediator::takeScreenshot);
    updateButtons();
    rememberedEvents->listen(ApplicationEvent::CREATE_GAME, this, &GameSidePanelViewMediator::onCreateGame);
}

void GameSidePanelViewMediator::onCreateGame(const Ref<PokerGameModel>& game) {
    // It would cover another table, where the player may be on turn. After a reconnect to the same one it
    // stays.
    if (std::exchange(tableId_, game->table().id()) != game->table().id())
        drawers().setLeftDrawerOpen(false, 0);
    game_ = game;
    gameEvents_.renew();
    const auto ifMine = [this](int, const Text& id) {
        if (users->isApplicationGlobalUserId(id)) updateButtons();
    };
    gameEvents_.listen(game->players().playerAwayUpdated, ifMine);
    gameEvents_.listen(game->places().placeTaken, ifMine);
    gameEvents_.listen(game->places().placeFreed, ifMine);
    gameEvents_.listen(*game, PokerGameEvent::DESTROY_GAME, [this] {
        game_ = nullptr;
        gameEvents_.renew();
        updateButtons();
    });
    updateButtons();
}

void GameSidePanelViewMediator::updateButtons() {
    const bool hasSeat = game_ && game_->mePokerPlayerIsSitting() && !game_->table().isTourney();
    view->setLeaveButtonEnabled(hasSeat);
    view->setRebuyButtonEnabled(hasSeat);
    view->setAwayButtonEnabled(hasSeat && !game_->mePokerPlayer()->isAway());
}

void GameSidePanelViewMediator::exit() {
    drawers().setLeftDrawerOpen(false);
    const bool playsTourney = game_ && game_->table().isTourney() && game_->mePokerPlayerIsSitting();
    if (playsTourney) return leavingTourney->open();
    bus->raise(ApplicationEvent::LEAVE_GAME);
}

// Once the drawer is out of the picture.
void GameSidePanelViewMediator::takeScreenshot() {
    closing_.renew();
    closing_.listen(drawers(), ControlEvent::CLOSE, [this] {
        closing_.renew();
        bus->raise(ApplicationEvent::TAKE_SCREENSHOT, {.useSnapEffect = true, .useNotification = true});
    });
    drawers().setLeftDrawerOpen(false);
}

// Whether he is away, the server tells.
void GameSidePanelViewMediator::moveAway() {
    view->setAwayButtonEnabled(false);
    commands->run<MovePlayerAwayCommand>(game_);
}

Drawers& GameSidePanelViewMediator::drawers() const {
    return dynamic_cast<Drawers&>(*view->parent());
}

} // namespace poker::game
