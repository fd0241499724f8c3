#pragma once

#include "display/Image.h"
#include "foundation/time/DateTimer.h"
#include "kit/Button.h"
#include "kit/CrossLineLabel.h"
#include "market/window/MarketPageMediator.h"
#include "popup/frame/BaseView.h"

namespace poker::controls {
class TimerView;
}

namespace poker::market {

// A sale: what it gives, what that cost before, and how long it lasts.
class MarketActionView final : public Styled<MarketActionView, popup::BaseView> {
public:
    static constexpr const char* CAPTION = "action.caption";
    static constexpr EventName<ControlEvent> ON_BUTTON_BUY_TRIGGERED{"on_button_buy_triggered"};

    MarketActionView();

    void setTimeUTC(double milliseconds);
    void setCurrentPrice(const std::string& price) { buy_->setLabel(price); }
    // While a purchase is on its way.
    void setButtonEnabled(bool isEnabled) { buy_->setEnabled(isEnabled); }
    // None removes it.
    void setOldPrice(const std::string& price = {});
    // Throws an Error for a currency that no sale gives.
    void addCurrencyToContent(int currencyId, double amount);
    void cleanMarketData();

private:
    void draw() override;

    Ref<Image> picture_;
    Ref<Image> upperRay_;
    Ref<LayoutGroup> contents_;
    Ref<CrossLineLabel> oldPrice_;
    Ref<Image> lowerRay_;
    Ref<controls::TimerView> timer_;
    Ref<Button> buy_;
};

class MarketActionViewMediator final : public MarketPageMediator {
private:
    popup::BaseView& page() const override { return *view; }
    void onStarted() override;
    void showTimeLeft();

    Inject<MarketActionView> view;
    Ref<foundation::DateTimer> timer_ = make<foundation::DateTimer>();
};

} // namespace poker::market
