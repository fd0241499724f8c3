#include "controls/ExtendedSlider.h"

namespace poker::controls {

void SliderTrack::setVertical(bool isVertical) {
    if (isVertical_) throw Error("Property already set.");
    isVertical_ = isVertical;
    invalidate(SIZE);
}

void SliderTrack::draw() {
    Button::draw();
    DisplayObject* skin = shownSkin();
    if (!skin || !isVertical_) return;
    // Stretched along the track only.
    const Rectangle natural = skin->localBounds();
    if (*isVertical_) {
        skin->setWidth(natural.width);
        skin->moveTo((width() - natural.width) / 2, 0);
    } else {
        skin->setHeight(natural.height);
        skin->moveTo(0, (height() - natural.height) / 2);
    }
    validateIfControl(*skin);
}

void ExtendedSlider::set(double& property, double value) {
    setProperty(property, value);
}

void ExtendedSlider::setValue(double value) {
    if (value_ == value) return;
    set(value_, value);
    raiseBubbling(ControlEvent::CHANGE);
}

template <class Part>
void ExtendedSlider::follow(const Ref<Part>& part) {
    part->listen(ControlEvent::CHANGE, this, [this, source = part.get()](ControlEvent& event) {
        event.stopPropagation();
        if (!isPushing_) setValue(source->value());
    });
    addChild(part);
}

void ExtendedSlider::initialize() {
    follow(stepper_);
    follow(slider_);
}

void ExtendedSlider::draw() {
    if (isInvalid(STYLES)) {
        stepper_->setStyleName(*stepperStyle_);
        slider_->setStyleName(*sliderStyle_);
    }
    isPushing_ = true;
    const auto push = [this](auto& part) {
        part.setMinimum(minimum_);
        part.setMaximum(maximum_);
        part.setStep(step_);
        part.setValue(value_);
        part.setEnabled(isEnabled());
    };
    push(*stepper_);
    push(*slider_);
    isPushing_ = false;

    stepper_->validate();
    slider_->validate();
    saveMeasurements(stepper_->width(), std::max(stepper_->height(), slider_->height()));
    stepper_->setWidth(width());
    stepper_->validate();
    const double start = stepper_->decrementButtonBounds(*this).width + *gap_;
    slider_->setWidth(std::max(0.0, width() - start - stepper_->incrementButtonBounds(*this).width - *gap_));
    slider_->validate();
    slider_->moveTo(start, (height() - slider_->height()) / 2);
    stepper_->moveTo(0, (height() - stepper_->height()) / 2);
}

} // namespace poker::controls
