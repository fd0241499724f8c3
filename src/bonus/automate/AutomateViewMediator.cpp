#include "bonus/automate/AutomateViewMediator.h"

#include <numeric>

#include "controls/View.h"
#include "foundation/sound/SoundService.h"
#include "foundation/utils/Random.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserVIPModel.h"

namespace poker::bonus {

using foundation::Random;
using foundation::SoundName;
using foundation::SoundService;
using player::CurrencyType;

namespace {

constexpr int REELS = 3;
constexpr int SHORTEST_LAUNCH = 3; // seconds; all reels turn by then
constexpr int LONGEST_LAUNCH = 5;
constexpr int PRIZE_BLINKS = 4;
constexpr double PRIZE_SECONDS = 0.5; // of each

std::vector<int> symbols() {
    std::vector<int> values(6);
    std::iota(values.begin(), values.end(), 1);
    Random::shuffle(values);
    return values;
}

} // namespace

void AutomateViewMediator::initialize() {
    view->setCurrencyType(CurrencyType::CHIPS);
    view->setValues({symbols(), symbols(), symbols()});
    view->listen(AutomateView::CURRENCY_TYPE_BUTTON_TRIGGERED, this, [this] { toggleCurrency(); });
    view->listen(AutomateView::DECREMENT_BUTTON_TRIGGERED, this, [this] { changeBet(-1); });
    view->listen(AutomateView::INCREMENT_BUTTON_TRIGGERED, this, [this] { changeBet(1); });
    view->listen(AutomateView::LAUNCH_BUTTON_TRIGGERED, this, [this] { onLaunch(); });
    view->listen(AutomateView::SHOW_INFO, this, [this] { view->showPaymentsInfo(); });
    view->listen(AutomateView::HIDE_INFO, this, [this] { view->hidePaymentsInfo(); });
    view->listen(Reels::ON_REEL_STOP, this, [] { SoundService::getInstance()->playSound(SoundName::CLICK); });
    view->listen(Reels::ON_ROTATION_STOP, this, [this] { onStop(); });
    bus->listen(BonusEvent::LAUNCH_AUTOMATE_RESULT, this, &AutomateViewMediator::onResult);
    bus->listen(BonusEvent::LAUNCH_AUTOMATE_ERROR, this, [this] { onError(); });
    games->isLaunching.changed.add(bind(this, &AutomateViewMediator::updateButtons));
    user->vip().isVIP.changed.add(bind(this, &AutomateViewMediator::updateTexts));
    user->currencies().updateSignal.add(bind(this, [this] { updateTexts(); }));
    updateTexts();
}

void AutomateViewMediator::destroy() {
    SoundService::getInstance()->stopSound(SoundName::JACKPOT_MOVE_ROLL);
    SoundService::getInstance()->stopSound(SoundName::JACKPOT_WIN);
    holdBalances(false);
    view->hidePaymentsInfo();
    view->clear();
}

int AutomateViewMediator::bet() const {
    return MiniGamesService::getBetsByCurrencyId(currency())[static_cast<std::size_t>(betIndex_ - 1)];
}

bool AutomateViewMediator::isFree() const {
    return user->isVIP() && user->vip().rotateCount > 0 && currency() == CurrencyType::CHIPS &&
           betIndex_ == 1;
}

void AutomateViewMediator::showBalance() {
    if (launch_ == Launch::NONE && !isPrizeShown_)
        view->setLabelCurrencyText(AutomateView::digits(balance(), 10));
}

void AutomateViewMediator::updateTexts() {
    showBalance();
    view->setBetLabelText(AutomateView::digits(bet(), 6));
    if (isFree()) {
        view->setLaunchButtonLabel(std::to_string(user->vip().rotateCount) + "\n VIP");
    } else {
        view->setLaunchButtonLabel(
            phrase(canPay() ? "popups.bonus.automate.launchCaption" : "popups.bonus.automate.marketCaption"));
    }
    updateButtons();
}

void AutomateViewMediator::updateButtons() {
    const bool isIdle = launch_ == Launch::NONE;
    const auto highest = static_cast<int>(MiniGamesService::getBetsByCurrencyId(currency()).size());
    view->setLaunchButtonIsEnabled(isIdle && !games->isLaunching);
    view->setCurrencyTypeButtonIsEnabled(isIdle);
    view->setDecrementButtonIsEnabled(isIdle && betIndex_ > 1);
    view->setIncrementButtonIsEnabled(isIdle && betIndex_ < highest);
}

void AutomateViewMediator::toggleCurrency() {
    prizeDisplay_.renew();
    isPrizeShown_ = false;
    SoundService::getInstance()->playSound(SoundName::CLICK);
    view->setCurrencyType(currency() == CurrencyType::CHIPS ? CurrencyType::COINS : CurrencyType::CHIPS);
    betIndex_ = 1;
    updateTexts();
}

void AutomateViewMediator::changeBet(int step) {
    const auto highest = static_cast<int>(MiniGamesService::getBetsByCurrencyId(currency()).size());
    betIndex_ = std::clamp(betIndex_ + step, 1, highest);
    SoundService::getInstance()->playSound(SoundName::CLICK);
    updateTexts();
}

void AutomateViewMediator::onLaunch() {
    if (!canPay()) {
        const bool isForCoins = currency() == CurrencyType::COINS;
        return market->open({.openPage = isForCoins ? "coins.caption" : "chips.caption"});
    }
    startTime_ = Loop::current().time();
    prizeDisplay_.renew();
    isPrizeShown_ = false;
    launch_ = Launch::ASKED;
    const AutomateLaunch launch{.bet = bet(), .currencyId = currency(), .vip = isFree()};
    stake->take(launch);
    holdBalances(true);
    SoundService::getInstance()->playSound(SoundName::JACKPOT_MOVE_ROLL);
    view->setLabelCurrencyText("good luck!");
    view->turnUp();
    updateTexts();
    bus->raise(BonusEvent::LAUNCH_AUTOMATE, launch);
}

void AutomateViewMediator::onResult(const AutomateContract& result) {
    if (launch_ != Launch::ASKED) return;
    prize_ = result.winPrize;
    launch_ = prize_ > 0 ? Launch::WON : Launch::LOST;
    stopAfter(Random::getInt(SHORTEST_LAUNCH, LONGEST_LAUNCH),
              {result.combination.begin(), result.combination.end()});
}

void AutomateViewMediator::onError() {
    if (launch_ != Launch::ASKED) return;
    launch_ = Launch::FAILED;
    std::vector<int> different = symbols();
    different.resize(REELS);
    stopAfter(SHORTEST_LAUNCH, different);
}

void AutomateViewMediator::stopAfter(double seconds, const std::vector<int>& combination) {
    const double elapsed = (Loop::current().time() - startTime_) / 1000;
    const auto stop = [this, combination] {
        view->turnDown(combination);
        if (launch_ == Launch::WON) view->animateWinLamp();
        if (launch_ == Launch::LOST) view->animateLostLamp();
    };
    if (elapsed >= seconds) return stop();
    Loop::current().after((seconds - elapsed) * 1000, bind(this, stop));
}

void AutomateViewMediator::onStop() {
    const Launch ended = std::exchange(launch_, Launch::NONE);
    isPrizeShown_ = ended == Launch::WON;
    holdBalances(false);
    updateTexts();
    if (ended == Launch::FAILED)
        prompts->showPrompt(phrase("popups.bonus.failed"), popup::PromptIcon::WARNING);
    if (ended == Launch::WON) showPrize();
}

void AutomateViewMediator::showPrize() {
    SoundService::getInstance()->playSound(SoundName::JACKPOT_WIN);
    const std::string text = AutomateView::digits(prize_, 10);
    view->setLabelCurrencyText(text);
    const auto showAt = [this](double seconds, const std::string& shown) {
        Loop::current().after(seconds * 1000,
                              prizeDisplay_.bind([this, shown] { view->setLabelCurrencyText(shown); }));
    };
    for (int i = 0; i < PRIZE_BLINKS; ++i) {
        if (i > 0) showAt(i, text);
        showAt(i + PRIZE_SECONDS, "");
    }
    Loop::current().after(PRIZE_BLINKS * 1000, prizeDisplay_.bind([this] {
        isPrizeShown_ = false;
        showBalance();
    }));
}

void AutomateViewMediator::holdBalances(bool isHeld) {
    if (std::exchange(isHoldingBalances_, isHeld) != isHeld) user->currencies().setUpdateEnabled(!isHeld);
}

} // namespace poker::bonus
