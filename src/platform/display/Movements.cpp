#include "display/Movements.h"

#include "kernel/Error.h"

namespace poker {

Tween& Movements::move(Object& target, double seconds) {
    if (isEnded_) throw Error("The movements have ended; new ones need a group of their own");
    Tween& tween = Animator::current().tween(target, seconds);
    tween.startTime_ = startTime_ + secondsApart_ * started_++;
    tween.owner_ = owner_;
    tweens_.emplace_back(&tween);
    return tween;
}

Movements& Movements::then(double pause) {
    for (const Ref<Tween>& tween : tweens_) {
        if (tween->repeats_ < 0) throw Error("Nothing follows a movement without end");
        startTime_ = std::max(startTime_, tween->startTime_ + tween->seconds_ * (tween->repeats_ + 1));
    }
    startTime_ += pause;
    started_ = 0;
    return *this;
}

Movements& Movements::onComplete(Callback<> callback) {
    onComplete_ = std::move(callback);
    return *this;
}

void Movements::cancel() noexcept {
    isEnded_ = true;
    for (const Ref<Tween>& tween : tweens_)
        tween->cancel();
}

void Movements::advance(double now) {
    if (isEnded_) return;
    if (owner_.isEnded()) return cancel();
    for (const Ref<Tween>& tween : tweens_) {
        if (tween->isCancelled_) onComplete_ = {};
        if (tween->isRunning()) return;
    }
    if (now < startTime_) return;
    isEnded_ = true;
    onComplete_();
}

} // namespace poker
