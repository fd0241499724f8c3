#pragma once

#include "bonus/MiniGamesService.h"
#include "bonus/wheel/WheelOfFortuneView.h"
#include "mvc/Mediator.h"
#include "popup/IPromptManager.h"
#include "popup/Windows.h"

namespace poker::player {
class UserApplicationModel;
}

namespace poker::bonus {

// Lets the player spin as soon as no other spin is under way, and hears only of his own.
class WheelOfFortuneViewMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override;

private:
    enum class Spin : std::uint8_t { NONE, STARTED, ASKED, WON, FAILED, BLINKING };

    bool isPaid() const { return type_ == WheelOfFortuneType::PAY_TYPE; }
    bool canPay() const;
    void updateButton();
    void onButton();
    void onFullSpeed();
    void onResult(const WheelSpinContract& result);
    void onError();
    void onStop();
    void showBalances();

    Inject<WheelOfFortuneView> view;
    Inject<MiniGamesService> games;
    Inject<BonusService> bonuses;
    Inject<player::UserApplicationModel> user;
    Inject<player::CurrencyService> currencies;
    Inject<popup::IPromptManager> prompts;
    Inject<popup::Window<popup::MarketOpening>> market;
    Text type_;
    Spin spin_ = Spin::NONE;
    bool isHoldingBalances_ = false;
};

} // namespace poker::bonus
