#pragma once

#include <limits>
#include <unordered_map>

#include "kernel/EventDispatcher.h"
#include "mvc/Injector.h"

namespace poker {

// Keeps the last event of a few types and hands it at once to a listener that comes late, until it is
// dropped.
//
//     remembered->remember(ApplicationEvent::CREATE_GAME);
//     remembered->listen(ApplicationEvent::CREATE_GAME, this, &GameRoomMediator::onCreateGame);
class RememberedEvents : public Object {
public:
    template <class E, class T>
    void remember(const EventName<E, T>& name) {
        if (keepers_.contains(name)) return;
        // Ahead of every listener, so that what they start finds the new event.
        keepers_[name] = bus_->listen(
            EventName<E>(name), this, [this](E& event) { last_[event.eventType()] = Ref<Event>(&event); },
            std::numeric_limits<int>::max());
    }
    // Forgets the last event; the next one is remembered again.
    void drop(const EventType& type) { last_.erase(type); }

    template <class E, class T>
    Ref<E> last(const EventName<E, T>& name) const {
        const auto event = last_.find(name);
        return event == last_.end() ? Ref<E>() : event->second.template as<E>();
    }

    // What it carried; an empty value where there is none.
    template <class E, class T>
    T lastData(const EventName<E, T>& name) const {
        const Ref<E> event = last(name);
        return event ? detail::carriedBy<T>(*event) : T{};
    }

    template <class E, class T, class Owner, class Handler>
    Ref<Registration> listen(const EventName<E, T>& name, Owner* owner, Handler handler, int priority = 0) {
        const EventHandler<E, T> callback(bind(owner, handler));
        remember(name);
        const Ref<Registration> registration = bus_->listen(name, callback, priority);
        if (const Ref<E> event = last(name)) detail::EventHandlerOf<E, T>::call(callback, *event);
        return registration;
    }

private:
    Inject<EventDispatcher> bus_;
    std::unordered_map<EventType, Ref<Registration>> keepers_;
    std::unordered_map<EventType, Ref<Event>> last_;
};

} // namespace poker
