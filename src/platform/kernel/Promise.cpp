#include "kernel/Promise.h"

namespace poker::detail {

void PromiseState::add(Waiter waiter) {
    waiters_.push_back(std::move(waiter));
    if (isSettled()) scheduleWaiters();
}

void PromiseState::resolve(const void* value) {
    value_ = value;
    scheduleWaiters();
}

void PromiseState::reject(Ref<Error> error) {
    if (isSettled()) return;
    error_ = error ? std::move(error) : make<Error>();
    scheduleWaiters();
}

void PromiseState::scheduleWaiters() {
    if (waiters_.empty()) return;
    Loop::current().afterTurn(unowned([state = Ref<PromiseState>(this), ready = std::exchange(waiters_, {})] {
        for (const Waiter& waiter : ready)
            state->tell(waiter);
    }));
}

void PromiseState::tell(const Waiter& waiter) const {
    if (waiter.caller->isCancelled) return;
    Loop::current().guard([&] {
        if (error_) {
            waiter.onError(error_);
        } else {
            waiter.onResult(value_);
        }
    });
}

} // namespace poker::detail
