#pragma once

#include "kernel/Event.h"
#include "mvc/Injector.h"

namespace poker {

// What the event carries that started a command, or that its guard is asked about. It is a copy: the event
// may be gone before the command ends.
//
//     InjectData<GameEvent::ON_TAKE_PLACE> place;
//
// An optional one is empty where another event, or none, has started the command.
template <const auto& name, Need need = Need::REQUIRED>
class InjectData final : public InjectionPoint {
    using Name = std::remove_cvref_t<decltype(name)>;
    using Data = typename Name::Data;

public:
    InjectData() { fillNow(); }

    const Data& get() const noexcept { return value_; }
    const Data& operator*() const noexcept { return value_; }
    // To the fields of a record, or to the object of a reference.
    decltype(auto) operator->() const noexcept {
        if constexpr (detail::isRef<Data>) {
            return (value_);
        } else {
            return &value_;
        }
    }

private:
    void fill(Injector& injector, TypeId requester) override {
        using E = typename Name::EventClass;
        const Ref<E> event =
            need == OPTIONAL ? injector.find<E>({}, requester) : injector.get<E>({}, requester);
        if (need == OPTIONAL && (!event || event->eventType() != name)) return;
        value_ = detail::carriedBy<Data>(*event);
    }
    void empty() noexcept override { value_ = {}; }

    Data value_{};
};

} // namespace poker
