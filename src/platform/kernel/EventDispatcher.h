#pragma once

#include <typeinfo>
#include <unordered_map>

#include "kernel/Callback.h"
#include "kernel/Event.h"
#include "kernel/SnapshotList.h"

namespace poker {

// Hands events to the listeners of their type: at once, nested, by priority and then in the order of adding.
//
//     bus->listen(GameEvent::ON_BUY_IN, this, &BuyInCommand::onBuyIn); // void onBuyIn(const BuyIn& buyIn)
//     bus->raise(GameEvent::ON_BUY_IN, {.amount = amount});
//
// A listener ends with its owner. The same method of the same object is held once.
class EventDispatcher : public Object {
public:
    template <class E, class T>
    Ref<Registration> listen(const EventName<E, T>& name, EventHandler<E, T> listener, int priority = 0) {
        return add(name, make<TypedListener<E, T>>(std::move(listener)), priority);
    }
    template <class E, class T, class Owner, class Handler>
    Ref<Registration> listen(const EventName<E, T>& name, Owner* owner, Handler handler, int priority = 0) {
        return listen(name, EventHandler<E, T>(bind(owner, handler)), priority);
    }

    template <class E, class T>
    void unlisten(const EventName<E, T>& name, EventHandler<E, T> listener) {
        remove(name, TypedListener<E, T>(std::move(listener)));
    }
    template <class E, class T, class Owner, class Handler>
    void unlisten(const EventName<E, T>& name, Owner* owner, Handler handler) {
        unlisten(name, EventHandler<E, T>(bind(owner, handler)));
    }

    bool hasListener(const EventType& type) const;
    void unlistenAll() { listeners_.clear(); }

    // Makes the event only when somebody listens.
    template <class E, class... Args>
    void raise(const EventName<E>& name, Args&&... args) {
        if (hasListener(name)) dispatch(*makeEvent(name, std::forward<Args>(args)...));
    }
    template <class E, class T>
    void raise(const EventName<E, T>& name, const std::type_identity_t<T>& data) {
        if (hasListener(name)) dispatch(*makeEvent(name, data));
    }
    void dispatch(Event& event);

private:
    struct Listener : Registration {
        virtual void call(Event& event) = 0;
        virtual bool isSame(const Listener& other) const = 0;
    };

    template <class E, class T>
    struct TypedListener final : Listener {
        explicit TypedListener(EventHandler<E, T> listener) : callback(std::move(listener)) {}
        bool isEnded() const noexcept override { return Registration::isEnded() || callback.isEnded(); }
        // An event of the same type but another class is not for this listener.
        void call(Event& event) override {
            if (typeid(event) == typeid(E)) {
                detail::EventHandlerOf<E, T>::call(callback, static_cast<E&>(event));
            } else if (auto* derived = dynamic_cast<E*>(&event)) {
                detail::EventHandlerOf<E, T>::call(callback, *derived);
            }
        }
        bool isSame(const Listener& other) const override {
            const auto* same = dynamic_cast<const TypedListener*>(&other);
            return same && same->callback == callback;
        }
        EventHandler<E, T> callback;
    };

    Ref<Registration> add(const EventType& type, Ref<Listener> listener, int priority);
    void remove(const EventType& type, const Listener& listener);

    std::unordered_map<EventType, SnapshotList<Listener>> listeners_;
};

} // namespace poker
