#pragma once

#include "kernel/EventDispatcher.h"
#include "mvc/Injector.h"
#include "mvc/RememberedEvents.h"

namespace poker {

// Stands between a view and the rest of the program. Made as the view enters the stage, ended, with all that
// it listens to, as the view leaves.
//
//     class LobbyViewMediator final : public Mediator {
//         Inject<LobbyView> view;
//         void initialize() override { bus->listen(UserEvent::BECOME_VIP, this, &LobbyViewMediator::onVip); }
class Mediator : public Object {
public:
    virtual void initialize() {}
    // For what does not end by itself. Listeners, timers and answers do.
    virtual void destroy() {}

protected:
    Inject<EventDispatcher> bus;
    Inject<RememberedEvents> rememberedEvents;
};

} // namespace poker
