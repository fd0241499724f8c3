#include "foundation/Wiring.h"

#include "foundation/events/GameEvent.h"
#include "foundation/events/PlayerEvent.h"
#include "game/GameService.h"
#include "game/PlayerActionService.h"
#include "game/flow/BuyInQuestion.h"
#include "game/flow/LeaveGameCommand.h"
#include "game/flow/RestoreGame.h"
#include "game/flow/TakePlaceCommand.h"
#include "game/panel/ActionPanelViewMediator.h"
#include "game/panel/ActionPanelViews.h"
#include "game/view/GameObjectDescriptor.h"
#include "game/view/TableViewMediator.h"

namespace poker::game {

using foundation::GameEvent;

void dressCards(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<CurrentGame, GameService, PlayerActionService>();
    to.classes.map<BuyInQuestion>().toNew();
    to.classes.map<IGameObjectDescriptor>().toSingleton<GameObjectDescriptor>();

    EnterGameCommand::map(to.events);
    LeaveGameCommand::map(to.events);
    TakePlaceCommand::map(to.events);
    to.events.map(GameEvent::ON_RESTORE_RESERVED_PLACE)
        .toCommand<TakePlaceCommand>()
        .withGuards<NeedCameraGuard>();
    to.events.map(GameEvent::ON_LEAVE_PLACE).toCommand<LeavePlaceCommand>();
    to.events.map(GameEvent::FORCE_LEAVE_PLACE).toCommand<ForceLeavePlace>();
    to.events.map(GameEvent::RESTORE_GAME_AFTER_RECONNECT).toCommand<RestoreGameAfterReconnectCommand>();
    to.events.map(foundation::PlayerEvent::PLAYER_DO_ACTION).toCommand<DoPlayerActionCommand>();

    to.views.map<IActionPanelView>().toMediator<ActionPanelViewMediator>();
    to.looks.add(dressActionPanel);
    to.views.map<TableView>().toMediator<TableViewMediator>();
    to.looks.add(dressCards);
}

} // namespace poker::game
