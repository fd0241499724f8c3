#pragma once

#include "kernel/EventDispatcher.h"
#include "mvc/Injector.h"
#include "mvc/RememberedEvents.h"

namespace poker {

// Stands between a view and the rest of the program. Made as the view enters the stage, ended, with all that
// it listens to, as the view leaves.
//
//     class VideoAdvertisingMediator final : public Mediator {
//         Inject<TopLobbyView> view;
//         void initialize() override { view->createVideoAdvertisingButton(); }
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
