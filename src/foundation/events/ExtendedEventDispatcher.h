#pragma once

#include <map>

#include "foundation/events/ExtendedEvent.h"
#include "kernel/EventDispatcher.h"

namespace poker::foundation {

// The application dispatcher's own way of raising frequent events.
class IZOEventDispatcher : public EventDispatcher {
public:
    // Reuses one event object for each class and type, and touches none when nobody listens.
    template <class E>
    requires std::is_base_of_v<ExtendedEvent, E>
    void dispatchEventClassWith(const EventName<E>& name, Any data = {}) {
        dispatchPooled(
            name, typeId<E>(), [](EventType type) -> Ref<ExtendedEvent> { return make<E>(type); },
            std::move(data));
    }
    void dispatchEventWith(const EventName<ExtendedEvent>& name, Any data = {}) {
        dispatchEventClassWith(name, std::move(data));
    }

protected:
    using MakeEvent = Ref<ExtendedEvent> (*)(EventType type);
    virtual void dispatchPooled(EventType type, TypeId eventClass, MakeEvent makeEvent, Any data) = 0;
};

class ExtendedEventDispatcher final : public IZOEventDispatcher {
private:
    void dispatchPooled(EventType type, TypeId eventClass, MakeEvent makeEvent, Any data) override;

    std::map<std::pair<TypeId, std::string_view>, Ref<ExtendedEvent>> spare_;
};

} // namespace poker::foundation
