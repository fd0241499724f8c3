#pragma once

#include "kernel/Promise.h"
#include "kernel/Signal.h"

namespace poker::foundation {

// Every Deferred settles once and remembers how.
template <class T = void>
using CompleteDeferred = Deferred<T>;

// For what is known at once.
template <class T = void, class... Value>
Promise<T> fulfilled(Value&&... value) {
    const auto deferred = make<Deferred<T>>();
    deferred->resolve(std::forward<Value>(value)...);
    return deferred->promise();
}
template <class T = void>
Promise<T> rejected(Ref<Error> error) {
    const auto deferred = make<Deferred<T>>();
    deferred->reject(std::move(error));
    return deferred->promise();
}

// A result and an error callback passed together; each takes the value or nothing.
class IHandler {
public:
    virtual ~IHandler() = default;
    virtual void onResult(const Any& data = {}) = 0;
    virtual void onError(const Any& error = {}) = 0;
};

class Handler final : public Object, public IHandler {
public:
    explicit Handler(Callback<const Any&> onResult = {}, Callback<const Any&> onError = {})
        : onResult_(std::move(onResult)), onError_(std::move(onError)) {}
    void onResult(const Any& data = {}) override { onResult_(data); }
    void onError(const Any& error = {}) override { onError_(error); }

private:
    Callback<const Any&> onResult_;
    Callback<const Any&> onError_;
};

// Tells its listeners once, and late ones at once with the same values.
template <class... Args>
class PromiseSignal : public Object {
public:
    bool isDispatched() const noexcept { return values_.has_value(); }

    void dispatch(Args... values) {
        if (values_) return;
        values_.emplace(std::move(values)...);
        const Ref<Object> self(this);
        std::apply([this](const Args&... kept) { listeners_.dispatch(kept...); }, *values_);
    }
    void addOnce(Callback<Args...> listener) {
        if (values_) {
            std::apply([&](const Args&... kept) { listener(kept...); }, *values_);
        } else {
            listeners_.addOnce(std::move(listener));
        }
    }
    void remove(const Callback<Args...>& listener) { listeners_.remove(listener); }
    void removeAll() { listeners_.removeAll(); }

private:
    Signal<Args...> listeners_;
    Maybe<std::tuple<Args...>> values_;
};

// For work that may have nobody waiting for it.
struct DeferredUtil {
    template <class T, class... Value>
    static void resolve(const Ref<Deferred<T>>& deferred, Value&&... value) {
        if (deferred) deferred->resolve(std::forward<Value>(value)...);
    }
    template <class T>
    static void reject(const Ref<Deferred<T>>& deferred, Ref<Error> error) {
        if (deferred) deferred->reject(std::move(error));
    }
};

} // namespace poker::foundation
