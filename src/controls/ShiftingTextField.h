#pragma once

#include <functional>

#include "kernel/Event.h"
#include "kernel/EventDispatcher.h"
#include "kernel/Loop.h"
#include "kernel/Number.h"

namespace poker::controls {

// Turns a number into text. Raises "change" when it would write another text now.
class INumberFormatter : public EventDispatcher {
public:
    static constexpr EventName<Event> CHANGE{"change"};
    virtual void setLocale(const std::string& locale) = 0;
    virtual std::string format(double value) const = 0;
};

class ShiftingTextFieldDefaultFormatter final : public INumberFormatter {
public:
    explicit ShiftingTextFieldDefaultFormatter(bool isShowZero = true, bool isFormatted = false)
        : isShowZero_(isShowZero), isFormatted_(isFormatted) {}

    void setShowZero(bool isShown) { set(isShowZero_, isShown); }
    // Short, as 12K.
    void setFormatted(bool isFormatted) { set(isFormatted_, isFormatted); }
    void setLocale(const std::string& locale) override { set(locale_, locale); }
    std::string format(double value) const override;

private:
    template <class T>
    void set(T& property, const T& value) {
        if (property == value) return;
        property = value;
        raise(CHANGE);
    }
    bool isShowZero_;
    bool isFormatted_;
    std::string locale_;
};

// Counts a number up or down in a few quick steps. Raises "complete" when the new value shows.
class ShiftingTextField : public EventDispatcher {
public:
    static constexpr EventName<Event> COMPLETE{"complete"};
    using Write = std::function<void(const std::string& text)>;

    // The label's own way of taking a text.
    ShiftingTextField(Write write, Ref<INumberFormatter> formatter);

    void setLocale(const std::string& locale) { formatter_->setLocale(locale); }
    void setDelayMilliseconds(double delay) { timer_->setDelay(delay); }
    void tween(double value, int apartCount = 10);
    void update(double value);
    // NaN before the first.
    double value() const noexcept { return value_; }

private:
    void onTick();
    void show(double value);

    Write write_;
    Ref<INumberFormatter> formatter_;
    Ref<Timer> timer_ = make<Timer>(25);
    double value_ = NaN;
    double running_ = 0;
    double finish_ = NaN;
    double step_ = 1;
};

} // namespace poker::controls
