#include "video/StreamActiveChecker.h"

namespace poker::video {

void StreamActiveChecker::start(int repeatCount, std::function<bool()> check, Callback<bool> onChange) {
    timer_->stop();
    repeatCount_ = repeatCount;
    check_ = std::move(check);
    onChange_ = std::move(onChange);
    numFailures_ = 0;
    isActive_ = {};
    timer_->start();
}

void StreamActiveChecker::tick() {
    if (check_()) {
        numFailures_ = 0;
        setActive(true);
    } else if (++numFailures_ == repeatCount_) {
        setActive(false);
    }
}

void StreamActiveChecker::setActive(bool isActive) {
    if (isActive_ == isActive) return;
    isActive_ = isActive;
    const Callback<bool> tell = onChange_; // it may start the next check
    tell(isActive);
}

} // namespace poker::video
