#pragma once

#include "game/flow/IBuyInPopup.h"
#include "game/popups/DepositSlider.h"
#include "kit/ToggleButton.h"
#include "popup/frame/BasePopupView.h"

namespace poker::game {

// Asks the player how many of his chips he brings to a table.
class PopupBuyInView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> ON_SLIDER_CHANGE = DepositSlider::ON_SLIDER_CHANGE;
    static constexpr EventName<ControlEvent> ON_BUTTON_ACTION_TRIGGERED{"on_button_action_triggered"};

    PopupBuyInView();
    BuyInOpening data;

    void setMinDeposit(double value);
    void setMaxDeposit(double value);
    void setDeposit(double value) { deposit_->slider().setValue(value); }
    void setSliderStep(double value) { deposit_->slider().setStep(value); }
    double sliderValue() const { return deposit_->slider().value(); }
    void setPlayerChips(double chips);
    void setActionButtonPlayMode();
    void setActionButtonBuyMode();
    void setCountDown(const std::string& text);
    void hideReservationTitle() { timeLabel_->setVisible(false); }
    void showReservationTitle() { timeLabel_->setVisible(true); }
    bool autoReBuy() const { return autoRebuyCheck_->isSelected(); }
    void setAutoReBuy(bool isOn) { autoRebuyCheck_->setSelected(isOn); }

private:
    Ref<profile::CurrencyContainer> availableChips_;
    Ref<DepositSlider> deposit_;
    Ref<Check> autoRebuyCheck_;
    Ref<Label> timeLabel_;
    Ref<Button> actionButton_;
};

} // namespace poker::game
