#pragma once

#include <vector>

#include "kernel/Callback.h"
#include "kernel/Error.h"
#include "kernel/Loop.h"

namespace poker {

namespace detail {

template <class T>
struct Outcome {
    Maybe<T> value;
    using Handler = Callback<const T&>;
    static void call(const Handler& handler, const Outcome& outcome) { handler(*outcome.value); }
};
template <>
struct Outcome<void> {
    Maybe<bool> value;
    using Handler = Callback<>;
    static void call(const Handler& handler, const Outcome&) { handler(); }
};

template <class T>
struct PromiseState : Object {
    struct Waiter {
        typename Outcome<T>::Handler onResult;
        Callback<const Ref<Error>&> onError;
        Ref<Object> caller;
    };
    Outcome<T> outcome;
    Ref<Error> error;
    std::vector<Waiter> waiters;

    bool isSettled() const { return outcome.value || error; }

    // After the turn that settled it, in the order of attaching.
    void scheduleWaiters() {
        if (waiters.empty()) return;
        Loop::current().afterTurn(
            unowned([state = Ref<PromiseState>(this), ready = std::exchange(waiters, {})] {
                for (const Waiter& waiter : ready)
                    state->tell(waiter);
            }));
    }
    void tell(const Waiter& waiter);
};

// One caller's interest in a promise.
struct PromiseCaller : Object {
    bool isCancelled = false;
};

template <class T>
void PromiseState<T>::tell(const Waiter& waiter) {
    if (static_cast<const PromiseCaller&>(*waiter.caller).isCancelled) return;
    Loop::current().guard([&] {
        if (error) {
            waiter.onError(error);
        } else {
            Outcome<T>::call(waiter.onResult, outcome);
        }
    });
}

} // namespace detail

// A result that comes later. Handlers run after the current turn, also when the result is there already.
template <class T = void>
class Promise {
public:
    using Handler = typename detail::Outcome<T>::Handler;
    using ErrorHandler = Callback<const Ref<Error>&>;

    Promise() = default;

    Promise& then(Handler onResult, ErrorHandler onError = {}) {
        state_->waiters.push_back({std::move(onResult), std::move(onError), caller_});
        if (state_->isSettled()) state_->scheduleWaiters();
        return *this;
    }
    Promise& otherwise(ErrorHandler onError) { return then({}, std::move(onError)); }

    // The handlers attached through this promise stay silent; other callers and the work itself go on.
    void cancel() {
        if (caller_) caller_->isCancelled = true;
    }
    explicit operator bool() const noexcept { return static_cast<bool>(state_); }

private:
    template <class U>
    friend class Deferred;
    explicit Promise(Ref<detail::PromiseState<T>> state)
        : state_(std::move(state)), caller_(make<detail::PromiseCaller>()) {}

    Ref<detail::PromiseState<T>> state_;
    Ref<detail::PromiseCaller> caller_;
};

// The source of a promise. It is settled once; later calls are ignored.
template <class T = void>
class Deferred : public Object {
public:
    template <class... Value>
    void resolve(Value&&... value) {
        if (state_->isSettled()) return;
        if constexpr (std::is_void_v<T>) {
            state_->outcome.value = true;
        } else {
            state_->outcome.value.emplace(std::forward<Value>(value)...);
        }
        state_->scheduleWaiters();
    }
    void reject(Ref<Error> error) {
        if (state_->isSettled()) return;
        state_->error = error ? std::move(error) : make<Error>();
        state_->scheduleWaiters();
    }

    Promise<T> promise() const { return Promise<T>(state_); }

    bool isCompleted() const { return state_->isSettled(); }
    bool isResolved() const { return state_->outcome.value.has_value(); }
    bool isRejected() const { return static_cast<bool>(state_->error); }

private:
    Ref<detail::PromiseState<T>> state_ = make<detail::PromiseState<T>>();
};

} // namespace poker
