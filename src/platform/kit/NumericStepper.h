#pragma once

#include "kit/Button.h"

namespace poker {

// A value changed step by step by two buttons at its sides; held down, they go on. Raises "change".
class NumericStepper : public Styled<NumericStepper, Control> {
public:
    double minimum() const noexcept { return minimum_; }
    double maximum() const noexcept { return maximum_; }
    double step() const noexcept { return step_; }
    double value() const noexcept { return value_; }
    void setMinimum(double minimum);
    void setMaximum(double maximum);
    void setStep(double step);
    void setValue(double value);

    using ButtonFactory = std::function<Ref<Button>()>;
    void setButtonFactories(ButtonFactory decrement, ButtonFactory increment) {
        setStyle(decrementFactory_, std::move(decrement));
        setStyle(incrementFactory_, std::move(increment));
    }
    void setButtonLabels(const std::string& decrement, const std::string& increment) {
        setStyle(decrementLabel_, decrement);
        setStyle(incrementLabel_, increment);
    }
    void setFontStyles(const TextFormat& format) { setStyle(fontStyles_, format); }
    void setShowsValue(bool isShown) { setStyle(showsValue_, isShown); }

    Button* decrementButton() const { return decrement_.get(); }
    Button* incrementButton() const { return increment_.get(); }

protected:
    void draw() override;
    void onRemovedFromStage() override { repeating_ = nullptr; }

private:
    void makeParts();
    void onButton(TouchEvent& event, int direction);
    void change(int direction);

    double minimum_ = 0;
    double maximum_ = 0;
    double step_ = 0;
    double value_ = 0;
    Style<ButtonFactory> decrementFactory_;
    Style<ButtonFactory> incrementFactory_;
    Style<std::string> decrementLabel_{"-"};
    Style<std::string> incrementLabel_{"+"};
    Style<TextFormat> fontStyles_;
    Style<bool> showsValue_{true};
    Ref<Button> decrement_;
    Ref<Button> increment_;
    Ref<TextRenderer> text_;
    Ref<Timer> repeating_;
};

} // namespace poker
