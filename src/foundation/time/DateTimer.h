#pragma once

#include <functional>

#include "foundation/time/CurrentDateTimeUtil.h"
#include "kernel/Loop.h"

namespace poker::foundation {

// A countdown to an end, or the time since a start, by the server's clock or another one. It never stops by
// itself: after the end timeLeft() is negative.
//
//     timer->setEndDateTime(product.endDateMilliseconds);
//     timer->updated.add(bind(this, &MarketActionViewMediator::showTimeLeft));
//     timer->start();
//
// Both durations can be written as dates: DateTimeFormatter::patternFormatUTC(timer.timeLeft(), "mm:ss").
class DateTimer : public Object {
public:
    explicit DateTimer(std::function<double()> clock = &CurrentDateTimeUtil::getServerDateTime)
        : clock_(std::move(clock)) {
        timer_->ticked.add(bind(this, &DateTimer::update));
    }

    // Only when one of the two durations has changed.
    Signal<DateTimer&> updated;
    double timePassed() const { return timePassed_; }
    double timeLeft() const { return timeLeft_; }

    double startDateTime() const { return startDateTime_; }
    void setStartDateTime(double date);
    double endDateTime() const { return endDateTime_; }
    void setEndDateTime(double date);

    // Between two updates. A running timer takes a new delay at once.
    double delay() const { return delay_; }
    void setDelay(double milliseconds);

    // The first update comes at once, in a turn of its own; also when the timer is running already.
    void start();
    void stop() { timer_->reset(); }

private:
    void update();

    std::function<double()> clock_;
    double startDateTime_ = 0;
    double endDateTime_ = 0;
    double delay_ = 1000;
    double timePassed_ = 0;
    double timeLeft_ = 0;
    Ref<Timer> timer_ = make<Timer>(delay_);
};

} // namespace poker::foundation
