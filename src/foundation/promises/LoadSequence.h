#pragma once

#include <functional>

#include "kernel/Promise.h"

namespace poker::foundation {

// Loads that follow one another: each starts when the one before has brought its data. The first failure ends
// them, and so does the end of their owner.
//
//     make<LoadSequence>(this)
//         ->add([this] { return user->getRespects(); })
//         .add([this] { respects->subscribeOnRespectsUpdate(); })
//         .run().then(...);
class LoadSequence final : public Object {
public:
    template <class Owner>
    explicit LoadSequence(Owner* owner) : life_(objectOf(owner), false) {}

    // A function that gives a promise, or one that is done at once.
    template <class Step>
    LoadSequence& add(Step step) {
        if constexpr (std::is_void_v<decltype(step())>) {
            steps_.push_back([step]() mutable {
                step();
                return Promise<>();
            });
        } else {
            steps_.push_back(std::move(step));
        }
        return *this;
    }

    Promise<> run();

private:
    void next();

    Binding life_;
    std::vector<std::function<Promise<>()>> steps_;
    std::size_t position_ = 0;
    Ref<Deferred<>> end_ = make<Deferred<>>();
};

} // namespace poker::foundation
