#pragma once

#include "controls/ExtendedSlider.h"
#include "kit/ButtonBar.h"

namespace poker::game {

// The bet, chosen by a slider between two buttons, or by one of the presets below. Raises "change", and
// "triggered" with the preset that was pressed.
class BottomActionPanel final : public Styled<BottomActionPanel, Control> {
public:
    BottomActionPanel();

    double value() const noexcept { return value_; }
    // Kept as it is: a preset needn't be on a step.
    void setValue(double value);
    void setRange(double minimum, double maximum, double step);
    void setButtonDataProvider(const Ref<ListCollection>& presets) { presets_->setDataProvider(presets); }
    void setGap(double gap) { setStyle(gap_, gap); }
    void setEnabled(bool isEnabled) override;

protected:
    void draw() override;

private:
    double value_ = 0;
    double minimum_ = 0;
    double maximum_ = 0;
    double step_ = 0;
    Style<double> gap_{0};
    Ref<controls::ExtendedSlider> slider_ = make<controls::ExtendedSlider>();
    Ref<ButtonGroup> presets_ = make<ButtonGroup>();
    bool isPushing_ = false; // the slider takes the value, and doesn't answer
};

} // namespace poker::game
