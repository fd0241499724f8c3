#pragma once

#include "controls/ExtendedSlider.h"
#include "controls/View.h"

namespace poker::profile {
class CurrencyContainer;
}

namespace poker::game {

// Chips that a player brings to a table: a slider, and over it the least, the chosen and the largest amount.
class DepositSlider final : public Styled<DepositSlider, LayoutGroup> {
public:
    static constexpr EventName<ControlEvent> ON_SLIDER_CHANGE{"on_slider_change"};

    DepositSlider();
    controls::ExtendedSlider& slider() const { return *slider_; }
    void setMinText(Words text) { least_->setText(std::move(text)); }
    void setMaxText(Words text) { most_->setText(std::move(text)); }
    void setChosenText(Words text) { chosen_->setText(std::move(text)); }
    void setAllowed(bool isAllowed);

private:
    Ref<Label> least_;
    Ref<Label> chosen_;
    Ref<Label> most_;
    Ref<controls::ExtendedSlider> slider_;
};

// A caption with an amount of chips behind it.
Ref<profile::CurrencyContainer> addChipsRow(LayoutGroup& row, Words caption);

} // namespace poker::game
