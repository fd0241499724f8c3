#pragma once

#include <map>

#include "kernel/EventDispatcher.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/EventCommandMap.h"
#include "mvc/LogManager.h"
#include "mvc/MediatorMap.h"
#include "mvc/RememberedEvents.h"

namespace poker {

// Keeps objects until they are released, also when nobody else refers to them. It may outlive the context: a
// timer can hold a command to the end of the loop.
class HeldObjects final : public Object {
public:
    // What ends it when the program goes first.
    using End = void (*)(Object& object);
    void hold(Object& object, End end) { held_.emplace(Ref<Object>(&object), end); }
    void release(Object& object) { held_.erase(Ref<Object>(&object)); }
    void releaseAll() {
        const auto ended = std::exchange(held_, {});
        for (const auto& [object, end] : ended)
            end(*object);
        for (const auto& [object, end] : ended)
            Injector::emptyPoints(*object); // a service may keep the callbacks of who waits for it
    }

private:
    struct Order {
        bool operator()(const Ref<Object>& a, const Ref<Object>& b) const { return a.get() < b.get(); }
    };
    std::map<Ref<Object>, End, Order> held_;
};

// The program's frame: one injector, one bus, the maps between events, commands, views and mediators. Its
// owner keeps it by value; with it ends everything that is wired.
class Context : public Object {
public:
    // The bus is injected as EventDispatcher; pass a subclass to add to it.
    explicit Context(Ref<EventDispatcher> bus = make<EventDispatcher>());
    ~Context() override;

    Injector& injector() const { return *injector_; }
    EventDispatcher& bus() const { return *bus_; }
    template <class T>
    Ref<T> get() const {
        return injector_->get<T>();
    }

    // Ends everything that is wired, the newest first.
    void destroy();

private:
    Ref<Injector> injector_;
    Ref<EventDispatcher> bus_;
    Ref<HeldObjects> held_ = make<HeldObjects>();
};

} // namespace poker
