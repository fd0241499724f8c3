/*
 * Each tick reads the clock once, derives both durations from that one reading and signals only on
 * a change. start() gives the timer a zero delay for an early first tick; that tick, in update(),
 * puts the real delay back.
 */
#include "foundation/time/DateTimer.h"

#include <cmath>

namespace poker::foundation {

void DateTimer::setStartDateTime(double date) {
    startDateTime_ = std::isnan(date) ? 0 : date;
}
void DateTimer::setEndDateTime(double date) {
    endDateTime_ = std::isnan(date) ? 0 : date;
}

void DateTimer::setDelay(double milliseconds) {
    // Negated so that NaN is refused too.
    if (!(milliseconds >= 0)) {
        throw ArgumentError("Delay '" + Any(milliseconds).text() + "' is not valid");
    }
    delay_ = milliseconds;
    if (timer_->delay() > 0) timer_->setDelay(delay_); // otherwise the first update is still to come
}

void DateTimer::start() {
    timer_->setDelay(0);
    timer_->start();
}

void DateTimer::update() {
    if (timer_->delay() != delay_) timer_->setDelay(delay_);
    const double now = clock_();
    const double passed = now - startDateTime_;
    const double left = endDateTime_ - now;
    if (passed == timePassed_ && left == timeLeft_) return;
    timePassed_ = passed;
    timeLeft_ = left;
    updated.dispatch(*this);
}

} // namespace poker::foundation
