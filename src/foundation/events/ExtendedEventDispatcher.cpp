#include "foundation/events/ExtendedEventDispatcher.h"

namespace poker::foundation {

void ExtendedEventDispatcher::dispatchPooled(EventType type, TypeId eventClass, MakeEvent makeEvent,
                                             Any data) {
    if (!hasListener(type)) return;
    const Ref<Object> self(this); // a listener may drop the dispatcher, and the event goes back after it
    // Out of the pool while it is handed round: a raise from inside a listener takes another one.
    Ref<ExtendedEvent> event = std::exchange(spare_[{eventClass, type.name}], nullptr);
    if (!event) event = makeEvent(type);
    struct Return {
        ~Return() {
            event->data = {};
            pool[place] = std::move(event);
        }
        decltype(spare_)& pool;
        decltype(spare_)::key_type place;
        Ref<ExtendedEvent>& event;
    } atEnd{spare_, {eventClass, type.name}, event};
    event->data = std::move(data);
    dispatch(*event);
}

} // namespace poker::foundation
