#pragma once

#include "controls/View.h"
#include "popup/PopupMediator.h"
#include "popup/Windows.h"
#include "popup/frame/BasePopupView.h"

namespace poker::player {
class CurrencyService;
class UserApplicationModel;
} // namespace poker::player

namespace poker::profile {

class CurrencyContainer;
class ExtendedAvatar;

// The player may open another one's page in his network: for coins, or as a VIP player free of charge.
class PopupUnlockUserSocialView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> ON_BUTTON_UNLOCK_TRIGGERED{"on_button_unlock_triggered"};

    PopupUnlockUserSocialView();
    Ref<player::UserBaseModel> data;

    void loadAvatar(const Ref<player::UserBaseModel>& user);
    void showUnlockPrice(unsigned price);
    void showUnlockFree();
    void showUnlockButton();
    void showBuyButton();
    void onStop() override;

private:
    Ref<ExtendedAvatar> avatar_;
    Ref<Label> warning_;
    Ref<CurrencyContainer> price_;
    Ref<Button> button_;
};

class PopupUnlockUserSocialViewMediator final : public popup::PopupMediator<PopupUnlockUserSocialView> {
public:
    void initialize() override;

private:
    bool isFree() const;
    bool canUnlock() const;
    void showOffer();
    void onButton();

    Inject<player::CurrencyService> currencies;
    Inject<player::UserApplicationModel> me;
    Inject<popup::Window<popup::MarketOpening>> market;
};

} // namespace poker::profile
