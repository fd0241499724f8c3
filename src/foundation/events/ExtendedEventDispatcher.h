#pragma once

#include <map>

#include "foundation/events/ExtendedEvent.h"
#include "kernel/EventDispatcher.h"

namespace poker::foundation {

// The application dispatcher's own way of raising frequent events.
class IZOEventDispatcher : public EventDispatcher {
public:
    // Reuses one event object for each class and type, and touches none when nobody listens.
    template <class E, class T>
        requires std::is_base_of_v<ExtendedEvent, E>
    void dispatchEventClassWith(const EventName<E, T>& name, const std::type_identity_t<T>& data) {
        if (hasListener(name)) dispatchPooled(name, typeId<E>(), &makeOf<E>, data);
    }
    template <class E>
        requires std::is_base_of_v<ExtendedEvent, E>
    void dispatchEventClassWith(const EventName<E>& name) {
        dispatchPooled(name, typeId<E>(), &makeOf<E>, {});
    }
    template <class T>
    void dispatchEventWith(const EventName<ExtendedEvent, T>& name, const std::type_identity_t<T>& data) {
        dispatchEventClassWith(name, data);
    }
    void dispatchEventWith(const EventName<ExtendedEvent>& name) { dispatchEventClassWith(name); }

protected:
    using MakeEvent = Ref<ExtendedEvent> (*)(EventType type);
    virtual void dispatchPooled(EventType type, TypeId eventClass, MakeEvent makeEvent, Any data) = 0;

private:
    template <class E>
    static Ref<ExtendedEvent> makeOf(EventType type) {
        return make<E>(type);
    }
};

class ExtendedEventDispatcher final : public IZOEventDispatcher {
private:
    void dispatchPooled(EventType type, TypeId eventClass, MakeEvent makeEvent, Any data) override;

    std::map<std::pair<TypeId, std::string_view>, Ref<ExtendedEvent>> spare_;
};

} // namespace poker::foundation
