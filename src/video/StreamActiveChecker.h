#pragma once

#include <functional>

#include "kernel/Loop.h"

namespace poker::video {

// Looks once a second whether a stream is alive, and tells when that changes. The first answer is always
// told.
class StreamActiveChecker final : public Object {
public:
    static constexpr double DELAY = 1000;

    StreamActiveChecker() { timer_->ticked.add(bind(this, &StreamActiveChecker::tick)); }

    // It is dead after so many failed checks in a row.
    void start(int repeatCount, std::function<bool()> check, Callback<bool> onChange);
    void stop() { timer_->stop(); }

private:
    void tick();
    void setActive(bool isActive);

    Ref<Timer> timer_ = make<Timer>(DELAY);
    int repeatCount_ = 0;
    std::function<bool()> check_;
    Callback<bool> onChange_;
    int numFailures_ = 0;
    Maybe<bool> isActive_;
};

} // namespace poker::video
