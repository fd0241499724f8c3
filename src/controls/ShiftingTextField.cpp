#include "controls/ShiftingTextField.h"

#include <cmath>

#include "foundation/format/NumberFormatter.h"
#include "foundation/utils/MathUtil.h"

namespace poker::controls {

std::string ShiftingTextFieldDefaultFormatter::format(double value) const {
    if (value == 0 && !isShowZero_) return "";
    if (isFormatted_) return foundation::NumberFormatter::formatWithoutSeparators(value);
    return numberText(value);
}

ShiftingTextField::ShiftingTextField(Write write, Ref<INumberFormatter> formatter)
    : write_(std::move(write)), formatter_(std::move(formatter)) {
    formatter_->listen(INumberFormatter::CHANGE, this, [this] {
        if (!std::isnan(value_)) write_(formatter_->format(value_));
    });
    timer_->ticked.add(bind(this, &ShiftingTextField::onTick));
    timer_->completed.add(bind(this, [this] { show(finish_); }));
}

void ShiftingTextField::tween(double value, int apartCount) {
    if (std::isnan(value)) throw ArgumentError("Amount 'NaN' is not valid.");
    if (apartCount <= 0)
        throw ArgumentError("Apart count '" + std::to_string(apartCount) + "' is not valid.");
    if (value == value_) return;
    running_ = std::isnan(value_) ? 0 : value_;
    finish_ = value;
    // The exact step, with its first digit raised by one and only zeros behind it: the player sees round
    // numbers, and the last one comes in time.
    const double share = std::floor(std::abs(finish_ - running_) / apartCount);
    const double power = std::pow(10, foundation::MathUtil::digitsCount(share) - 1);
    step_ = (std::floor(share / power) + 1) * power;
    timer_->reset();
    timer_->setRepeatCount(apartCount);
    timer_->start();
}

// It may pass the end by less than a step; the last tick sets that right.
void ShiftingTextField::onTick() {
    if (running_ < finish_) running_ += step_;
    if (running_ > finish_) {
        running_ -= step_;
        if (running_ < step_) running_ = finish_;
    }
    show(running_);
}

void ShiftingTextField::update(double value) {
    if (std::isnan(value)) throw ArgumentError("Amount 'NaN' is not valid.");
    finish_ = value;
    show(value);
}

void ShiftingTextField::show(double value) {
    if (value == value_) return;
    value_ = value;
    write_(formatter_->format(value));
    if (value != finish_) return;
    timer_->stop();
    raise(COMPLETE);
}

} // namespace poker::controls
