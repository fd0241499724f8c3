#include "game/flow/CurrentGame.h"

#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "mvc/RememberedEvents.h"

namespace poker::game {

using foundation::ApplicationEvent;

Ref<PokerGameModel> CurrentGame::get() const {
    return remembered->lastData(ApplicationEvent::CREATE_GAME);
}

void CurrentGame::announce(const Ref<PokerGameModel>& game) {
    remembered->remember(ApplicationEvent::CREATE_GAME);
    bus->raise(ApplicationEvent::CREATE_GAME, game);
}

void CurrentGame::forget(const PokerGameModel& game) {
    if (get().get() == &game) remembered->drop(ApplicationEvent::CREATE_GAME);
}

} // namespace poker::game
