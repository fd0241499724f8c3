#pragma once

#include "kernel/Signal.h"

namespace poker::foundation {

// A value that tells its listeners when it has changed.
//
//     profile.pokerLevel.changed.add(bind(this, &TopLobbyViewMediator::showLevel));
template <class T>
class Watched {
public:
    Watched() = default;
    explicit Watched(T value) : value_(std::move(value)) {}

    const T& get() const noexcept { return value_; }
    operator const T&() const noexcept { return value_; }
    // NaN equals nothing: it always counts as a change.
    void set(T value) {
        if (value_ == value) return;
        value_ = std::move(value);
        changed.dispatch();
    }

    Signal<> changed;

private:
    T value_{};
};

} // namespace poker::foundation
