#include "foundation/Wiring.h"

#include "foundation/events/PlayerEvent.h"
#include "game/GameService.h"
#include "game/PlayerActionService.h"

namespace poker::game {

void wire(foundation::Wiring& to) {
    to.classes.singletons<GameService, PlayerActionService>();
    to.events.map(foundation::PlayerEvent::PLAYER_DO_ACTION).toCommand<DoPlayerActionCommand>();
}

} // namespace poker::game
