#include "game/panel/BottomActionPanel.h"

namespace poker::game {

BottomActionPanel::BottomActionPanel() {
    slider_->setCustomNumericStepperStyle("bottom_action_default_numeric_stepper_style_name");
    presets_->setStyleName("bottom_action_default_button_group_style_name");
    addChild(slider_);
    addChild(presets_);
    // Its thumb, track and keys are buttons, too: only the presets are heard further up.
    slider_->listen(ControlEvent::TRIGGERED, this, [](ControlEvent& event) { event.stopPropagation(); });
    slider_->listen(ControlEvent::CHANGE, this, [this](ControlEvent& event) {
        event.stopPropagation();
        if (!isPushing_) setValue(slider_->value());
    });
}

void BottomActionPanel::setValue(double value) {
    if (value_ == value) return;
    value_ = value;
    invalidate(DATA);
    raise(ControlEvent::CHANGE);
}

void BottomActionPanel::setRange(double minimum, double maximum, double step) {
    setProperty(minimum_, minimum);
    setProperty(maximum_, maximum);
    setProperty(step_, step);
}

void BottomActionPanel::setEnabled(bool isEnabled) {
    Control::setEnabled(isEnabled);
    slider_->setEnabled(isEnabled);
    presets_->setEnabled(isEnabled);
}

void BottomActionPanel::draw() {
    if (isInvalid(DATA)) {
        isPushing_ = true;
        slider_->setMinimum(minimum_);
        slider_->setMaximum(maximum_);
        slider_->setStep(step_);
        slider_->setValue(value_);
        slider_->validate();
        isPushing_ = false;
    }
    saveMeasurements(width(), height());
    slider_->setWidth(width());
    slider_->validate();
    presets_->setWidth(width());
    presets_->validate();
    presets_->setY(slider_->height() + *gap_);
    saveMeasurements(width(), slider_->height() + *gap_ + presets_->height());
}

} // namespace poker::game
