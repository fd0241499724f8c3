#pragma once

#include "kernel/Event.h"
#include "mvc/Injector.h"

namespace poker {

// What the event carries that started a command, or that its guard is asked about. It is a copy: the event
// may be gone before the command ends.
//
//     InjectData<GameEvent::ON_TAKE_PLACE> place;
template <const auto& name>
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
        value_ = detail::carriedBy<Data>(*injector.get<typename Name::EventClass>({}, requester));
    }
    void empty() noexcept override { value_ = {}; }

    Data value_{};
};

} // namespace poker
