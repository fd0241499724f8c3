#pragma once

#include "game/popups/DepositSlider.h"
#include "popup/frame/BasePopupView.h"

namespace poker::game {

// Lets a seated player wish for more chips in front of him.
class PopupRebuyView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> ON_SLIDER_CHANGE = DepositSlider::ON_SLIDER_CHANGE;
    static constexpr EventName<ControlEvent> ON_BUTTON_CONTINUE_TRIGGERED{"on_button_continue_triggered"};

    PopupRebuyView();

    double sliderValue() const { return deposit_->slider().value(); }
    void setSliderStep(double step) { deposit_->slider().setStep(step); }
    // Back to the least.
    void setDeposits(double minDeposit, double maxDeposit);
    void setSliderValue(double minDeposit, double maxDeposit, double value);
    void setDeposit(double value);
    void allow();
    void disallow();
    bool isAllowed() const { return deposit_->slider().isEnabled(); }
    void setOnTableChips(double value);
    void setPlayerChips(double value);
    void setIncreaseChips(double chips);
    const std::string& increaseText() const { return increaseChips_->text(); }
    void setContinueButtonPlayMode();
    void setContinueButtonBuyMode();
    void setContinueButtonOkMode();

private:
    void setAllowed(bool isAllowed, const char* explanation, const char* style);

    Ref<profile::CurrencyContainer> tableChips_;
    Ref<Label> increaseChips_;
    Ref<profile::CurrencyContainer> availableChips_;
    Ref<DepositSlider> deposit_;
    Ref<Label> explanation_;
    Ref<Button> continueButton_;
};

} // namespace poker::game
