#pragma once

#include "kit/NumericStepper.h"
#include "kit/Slider.h"

namespace poker::controls {

// A stepper that shows only its two buttons.
class ActionNumericStepper : public Styled<ActionNumericStepper, NumericStepper> {
public:
    ActionNumericStepper() { setShowsValue(false); }
    // Empty while the button doesn't exist.
    Rectangle decrementButtonBounds(const DisplayObject& space) const {
        return boundsOf(decrementButton(), space);
    }
    Rectangle incrementButtonBounds(const DisplayObject& space) const {
        return boundsOf(incrementButton(), space);
    }

private:
    static Rectangle boundsOf(const Button* button, const DisplayObject& space) {
        return button ? button->boundsIn(space) : Rectangle();
    }
};

// The button behind a slider's thumb: its skin is a thin bar, its whole height takes touches.
class SliderTrack : public Styled<SliderTrack, Button> {
public:
    // Once.
    void setVertical(bool isVertical);

protected:
    void draw() override;

private:
    Maybe<bool> isVertical_;
};

// An amount chosen by dragging, or by the two buttons at its ends. Raises "change".
class ExtendedSlider : public Styled<ExtendedSlider, Control> {
public:
    static constexpr const char* DEFAULT_NUMERIC_STEPPER_STYLE_NAME =
        "extended_slider_default_numeric_stepper_style_name";
    static constexpr const char* DEFAULT_SLIDER_STYLE_NAME = "extended_slider_default_slider_style_name";

    double minimum() const noexcept { return minimum_; }
    double maximum() const noexcept { return maximum_; }
    double step() const noexcept { return step_; }
    double value() const noexcept { return value_; }
    void setMinimum(double minimum) { set(minimum_, minimum); }
    void setMaximum(double maximum) { set(maximum_, maximum); }
    void setStep(double step) { set(step_, step); }
    void setValue(double value);

    void setGap(double gap) { setStyle(gap_, gap); }
    void setCustomNumericStepperStyle(const std::string& name) { setStyle(stepperStyle_, name); }
    void setCustomSliderStyle(const std::string& name) { setStyle(sliderStyle_, name); }

protected:
    void initialize() override;
    void draw() override;

private:
    void set(double& property, double value);
    template <class Part>
    void follow(const Ref<Part>& part);

    double minimum_ = 0;
    double maximum_ = 0;
    double step_ = 0;
    double value_ = 0;
    Style<double> gap_{0};
    Style<std::string> stepperStyle_{DEFAULT_NUMERIC_STEPPER_STYLE_NAME};
    Style<std::string> sliderStyle_{DEFAULT_SLIDER_STYLE_NAME};
    Ref<ActionNumericStepper> stepper_ = make<ActionNumericStepper>();
    Ref<Slider> slider_ = make<Slider>();
    bool isPushing_ = false; // the parts take the control's values, and don't answer
};

} // namespace poker::controls
