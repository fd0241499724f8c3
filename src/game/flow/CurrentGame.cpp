#include "game/flow/CurrentGame.h"

#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "mvc/RememberedEvents.h"

namespace poker::game {

using foundation::ApplicationEvent;

Ref<PokerGameModel> CurrentGame::get() const {
    const Ref<ApplicationEvent> event = remembered->last(ApplicationEvent::CREATE_GAME);
    return event ? event->data.object<PokerGameModel>() : Ref<PokerGameModel>();
}

void CurrentGame::announce(const Ref<PokerGameModel>& game) {
    remembered->remember(ApplicationEvent::CREATE_GAME);
    bus->raise(ApplicationEvent::CREATE_GAME, game);
}

void CurrentGame::forget(const PokerGameModel& game) {
    if (get().get() == &game) remembered->drop(ApplicationEvent::CREATE_GAME);
}

} // namespace poker::game
