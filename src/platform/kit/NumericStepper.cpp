#include "kit/NumericStepper.h"

#include "kernel/Number.h"

namespace poker {

namespace {
constexpr double HOLD_MILLISECONDS = 500;
constexpr double REPEAT_MILLISECONDS = 50;
} // namespace

void NumericStepper::setMinimum(double minimum) {
    minimum_ = minimum;
    invalidate(DATA);
}
void NumericStepper::setMaximum(double maximum) {
    maximum_ = maximum;
    invalidate(DATA);
}
void NumericStepper::setStep(double step) {
    step_ = step;
    invalidate(DATA);
}
void NumericStepper::setValue(double value) {
    if (step_ > 0 && value != maximum_) value = minimum_ + std::round((value - minimum_) / step_) * step_;
    value = std::max(minimum_, std::min(value, maximum_));
    if (value_ == value || std::isnan(value)) return;
    value_ = value;
    invalidate(DATA);
    raiseBubbling(ControlEvent::CHANGE);
}

void NumericStepper::change(int direction) {
    setValue(value_ + direction * (step_ > 0 ? step_ : 1));
}

void NumericStepper::onButton(TouchEvent& event, int direction) {
    if (event.phase == TouchPhase::BEGAN && isEnabled()) {
        change(direction);
        repeating_ = make<Timer>(HOLD_MILLISECONDS);
        repeating_->ticked.add(bind(this, [this, direction] {
            repeating_->setDelay(REPEAT_MILLISECONDS);
            if (isEnabled()) change(direction);
        }));
        repeating_->start();
    } else if (event.phase == TouchPhase::ENDED || event.phase == TouchPhase::CANCELLED) {
        repeating_ = nullptr;
    }
}

void NumericStepper::makeParts() {
    const auto makeButton = [this](Ref<Button>& button, const ButtonFactory& factory,
                                   const std::string& label, int direction) {
        if (button) button->dispose();
        button = factory ? factory() : make<Button>();
        if (button->label().empty()) button->setLabel(label);
        button->listen(TouchEvent::TOUCH, this,
                       [this, direction](TouchEvent& event) { onButton(event, direction); });
        addChild(button);
    };
    makeButton(decrement_, *decrementFactory_, *decrementLabel_, -1);
    makeButton(increment_, *incrementFactory_, *incrementLabel_, 1);
    if (!text_) {
        text_ = TextRenderer::defaultFactory()();
        addChild(text_);
    }
}

void NumericStepper::draw() {
    if (isInvalid(STYLES)) makeParts();
    TextFormat format = *fontStyles_;
    format.align = TextAlign::CENTER;
    text_->setFontStyles(format);
    text_->setText(numberText(value_));
    text_->setVisible(*showsValue_);
    decrement_->setEnabled(isEnabled() && value_ > minimum_);
    increment_->setEnabled(isEnabled() && value_ < maximum_);
    decrement_->validate();
    increment_->validate();
    text_->setWidth(NAN);
    text_->validate();
    const double middle = *showsValue_ ? text_->width() : 0;
    saveMeasurements(
        decrement_->width() + middle + increment_->width(),
        std::max({decrement_->height(), increment_->height(), *showsValue_ ? text_->height() : 0}));
    decrement_->moveTo(0, (height() - decrement_->height()) / 2);
    increment_->moveTo(width() - increment_->width(), (height() - increment_->height()) / 2);
    text_->setWidth(std::max(0.0, width() - decrement_->width() - increment_->width()));
    text_->validate();
    text_->moveTo(decrement_->width(), (height() - text_->height()) / 2);
}

} // namespace poker
