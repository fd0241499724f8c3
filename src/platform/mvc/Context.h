#pragma once

#include "kernel/EventDispatcher.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/EventCommandMap.h"
#include "mvc/HeldObjects.h"
#include "mvc/LogManager.h"
#include "mvc/MediatorMap.h"
#include "mvc/RememberedEvents.h"

namespace poker {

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
