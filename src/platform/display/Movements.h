#pragma once

#include "display/Animator.h"

namespace poker {

// Several objects in one movement: together, each a little later than the one before, or one after another.
// It ends with its owner, whatever still flies then.
//
//     Movements& deal = Animator::current().together(*this, 0.1);
//     for (const Ref<Card>& card : cards)
//         deal.move(*card, 0.4).to(property::X, …).onComplete(…);
//     deal.then().move(*button, 1).to(property::ALPHA, 1);
//     deal.onComplete(bind(this, &PocketView::releasePocketCards));
class Movements final : public Object {
public:
    Tween& move(Object& target, double seconds);
    // What follows starts once all before have ended, and the pause has passed.
    Movements& then(double pause = 0);
    // Once the last has landed, also when there was nothing to move. An object that goes meanwhile isn't
    // waited for; when one was stopped on its way, nobody is called.
    Movements& onComplete(Callback<> callback);

    void cancel() noexcept;
    bool isRunning() const noexcept { return !isEnded_; }

private:
    friend class Animator;

    void advance(double now);

    Binding owner_;
    std::vector<Ref<Tween>> tweens_;
    double startTime_ = 0; // of what follows
    double secondsApart_ = 0;
    int started_ = 0; // since then
    Callback<> onComplete_;
    bool isEnded_ = false;
};

} // namespace poker
