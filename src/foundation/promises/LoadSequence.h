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
        steps_.push_back([step](const Ref<LoadSequence>& self) mutable {
            if constexpr (std::is_void_v<decltype(step())>) {
                step();
                self->next();
            } else {
                step().then(unowned([self] { self->next(); }),
                            unowned([self](const Ref<Error>& error) { self->end_->reject(error); }));
            }
        });
        return *this;
    }

    Promise<> run() {
        next();
        return end_->promise();
    }

private:
    void next() {
        if (life_.isEnded()) return;
        if (position_ == steps_.size()) return end_->resolve();
        try {
            steps_[position_++](Ref<LoadSequence>(this));
        } catch (...) {
            end_->reject(currentError());
        }
    }

    Binding life_;
    std::vector<std::function<void(const Ref<LoadSequence>&)>> steps_;
    std::size_t position_ = 0;
    Ref<Deferred<>> end_ = make<Deferred<>>();
};

} // namespace poker::foundation
