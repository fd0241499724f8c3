#include "foundation/Wiring.h"

#include "foundation/events/PlayerEvent.h"
#include "game/GameService.h"
#include "game/PlayerActionService.h"
#include "game/view/GameObjectDescriptor.h"
#include "game/view/TableViewMediator.h"

namespace poker::game {

void dressCards(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<GameService, PlayerActionService>();
    to.classes.map<IGameObjectDescriptor>().toSingleton<GameObjectDescriptor>();
    to.events.map(foundation::PlayerEvent::PLAYER_DO_ACTION).toCommand<DoPlayerActionCommand>();
    to.views.map<TableView>().toMediator<TableViewMediator>();
    to.looks.add(dressCards);
}

} // namespace poker::game
