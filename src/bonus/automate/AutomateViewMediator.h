#pragma once

#include "bonus/LaunchStake.h"
#include "bonus/MiniGamesService.h"
#include "bonus/automate/AutomateView.h"
#include "kernel/Subject.h"
#include "mvc/Mediator.h"
#include "popup/IPromptManager.h"
#include "popup/Windows.h"

namespace poker::bonus {

// Takes the bet, keeps the reels turning for a while, and shows what the server has drawn.
class AutomateViewMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override;

private:
    int currency() const { return view->currentCurrencyType(); }
    double balance() const { return currencies->getMyCurrencyAmount(currency()); }
    int bet() const;
    bool isFree() const;
    bool canPay() const { return isFree() || balance() >= bet(); }

    void showBalance();
    void updateTexts();
    void updateButtons();
    void toggleCurrency();
    void changeBet(int step);

    void onLaunch();
    void onResult(const AutomateContract& result);
    void onError();
    void stopAfter(double seconds, const std::vector<int>& combination);
    void onStop();
    void showPrize();
    void holdBalances(bool isHeld);

    Inject<AutomateView> view;
    Inject<MiniGamesService> games;
    Inject<LaunchStake> stake;
    Inject<player::UserApplicationModel> user;
    Inject<player::CurrencyService> currencies;
    Inject<popup::IPromptManager> prompts;
    Inject<popup::Window<popup::MarketOpening>> market;

    enum class Launch : std::uint8_t { NONE, ASKED, WON, LOST, FAILED };
    Launch launch_ = Launch::NONE;
    int betIndex_ = 1;
    double prize_ = 0;
    double startTime_ = 0;       // milliseconds
    Subject prizeDisplay_{this}; // while the prize blinks
    bool isPrizeShown_ = false;
    bool isHoldingBalances_ = false;
};

} // namespace poker::bonus
