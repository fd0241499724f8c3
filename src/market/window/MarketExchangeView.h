#pragma once

#include <array>

#include "controls/View.h"
#include "kit/ToggleGroup.h"
#include "popup/Windows.h"
#include "popup/frame/BaseView.h"

namespace poker::controls {
class ExtendedSlider;
}
namespace poker::profile {
class CurrencyContainer;
class RadioExchange;
} // namespace poker::profile

namespace poker::market {

// Coins become chips, respects or messages here, and chips coins.
class MarketExchangeView final : public popup::PageWith<popup::MarketOpening> {
public:
    static constexpr const char* CAPTION = "exchange.caption";
    static constexpr EventName<ControlEvent> ON_SLIDER_CHANGE{"on_slider_change"};
    static constexpr EventName<ControlEvent> ON_EXCHANGE_TYPE_CHANGE{"on_exchange_type_change"};
    static constexpr EventName<ControlEvent> ON_BUTTON_EXCHANGE_TRIGGERED{"on_button_exchange_triggered"};
    static constexpr EventName<ControlEvent> ON_BUTTON_BUY_COINS{"on_button_buy_coins"};

    // What the player gets, in the order of the radios.
    static constexpr int EXCHANGE_TYPE_CHIPS = 0;
    static constexpr int EXCHANGE_TYPE_RESPECTS = 1;
    static constexpr int EXCHANGE_TYPE_MESSAGES = 2;
    static constexpr int EXCHANGE_TYPE_COINS = 3;

    MarketExchangeView();

    double sliderValue() const;
    int exchangeType() const { return types_->selectedIndex(); }
    void setExchangeType(int exchangeType) { types_->setSelectedIndex(exchangeType); }
    void setResultIcon();
    void setSliderModel(double minimum, double maximum, double step);
    void resetSliderValue();
    void setSliderEnabled() { enableSlider(true); }
    void setSliderDisabled() { enableSlider(false); }

    void setUserChips(double value) { setBalance(EXCHANGE_TYPE_CHIPS, value); }
    void setUserRespects(double value) { setBalance(EXCHANGE_TYPE_RESPECTS, value); }
    void setUserMessages(double value) { setBalance(EXCHANGE_TYPE_MESSAGES, value); }
    void setUserCoins(double value) { setBalance(EXCHANGE_TYPE_COINS, value); }
    void setCalcSellingCurrency(double value);
    void setCalcResult(double value);

    void showExchangeButton();
    void showBuyButton();
    // While an exchange is on its way.
    void setButtonEnabled(bool isEnabled) { button_->setEnabled(isEnabled); }
    // Whether the player has enough to give.
    void showOk();
    void showScarcity();

private:
    void enableSlider(bool isEnabled);
    void setBalance(int exchangeType, double value);
    void onButton();

    std::array<Ref<profile::RadioExchange>, 4> radios_;
    Ref<ToggleGroup> types_ = make<ToggleGroup>();
    Ref<profile::CurrencyContainer> given_;
    Ref<profile::CurrencyContainer> received_;
    Ref<controls::ExtendedSlider> slider_;
    Ref<Label> scarcity_;
    Ref<Button> button_;
    bool isBuying_ = false;
};

} // namespace poker::market
