#include "kernel/EventDispatcher.h"

namespace poker {

Ref<Registration> EventDispatcher::add(const EventType& type, Ref<Listener> listener, int priority) {
    SnapshotList<Listener>& list = listeners_[type];
    if (Listener* held = list.find([&](const Listener& other) { return other.isSame(*listener); })) {
        return Ref<Registration>(held);
    }
    listener->priority = priority;
    list.add(listener);
    return listener;
}

void EventDispatcher::remove(const EventType& type, const Listener& listener) {
    const auto list = listeners_.find(type);
    if (list == listeners_.end()) return;
    if (Listener* held = list->second.find([&](const Listener& other) { return other.isSame(listener); })) {
        held->remove();
    }
}

bool EventDispatcher::hasListener(const EventType& type) const {
    const auto list = listeners_.find(type);
    return list != listeners_.end() && !list->second.isEmpty();
}

void EventDispatcher::dispatch(Event& event) {
    const auto list = listeners_.find(event.eventType());
    if (list == listeners_.end()) return;
    event.stopped_ = false;
    list->second.forEach([&](Listener& listener) {
        listener.call(event);
        return !event.stopped_;
    });
}

} // namespace poker
