#include "market/window/MarketExchangeViewMediator.h"

#include <cmath>

#include "player/UserEvent.h"
#include "player/currencies/ExchangeCurrencyCommand.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/respects/UserRespectsModel.h"
#include "player/respects/UserRespectsService.h"
#include "player/user/UserApplicationModel.h"

namespace poker::market {

using player::CurrencyType;
using player::UserEvent;

namespace {
constexpr double CHIPS_FOR_A_COIN = 100'000; // when chips are given
constexpr double CHIPS_OF_A_COIN = 10'000;
constexpr double RESPECTS_OF_A_COIN = 10;
constexpr double MESSAGES_OF_A_COIN = 10;
} // namespace

void MarketExchangeViewMediator::initialize() {
    view->listen(MarketExchangeView::ON_SLIDER_CHANGE, this, &MarketExchangeViewMediator::setCalculation);
    view->listen(MarketExchangeView::ON_EXCHANGE_TYPE_CHANGE, this,
                 &MarketExchangeViewMediator::onTypeChange);
    view->listen(MarketExchangeView::ON_BUTTON_EXCHANGE_TRIGGERED, this,
                 &MarketExchangeViewMediator::exchange);
    view->listen(MarketExchangeView::ON_BUTTON_BUY_COINS, this, &MarketExchangeViewMediator::openCoins);
    user->currencies().updateSignal.add(bind(this, [this] { setViewModel(); }));
    user->respects().availableAmountChangeSignal().add(bind(this, &MarketExchangeViewMediator::setViewModel));
    purchase->changed.add(bind(this, &MarketExchangeViewMediator::showPurchase));

    setViewModel();
    view->setExchangeType(view->data.exchangeType);
    view->setResultIcon();
    showPurchase();
}

void MarketExchangeViewMediator::showPurchase() {
    const bool isForRespects = view->exchangeType() == MarketExchangeView::EXCHANGE_TYPE_RESPECTS;
    view->setButtonEnabled(!(isForRespects ? purchase->blocks(UserEvent::BUY_RESPECTS)
                                           : purchase->blocks(UserEvent::EXCHANGE_CURRENCY)));
}

void MarketExchangeViewMediator::setViewModel() {
    const double chips = user->currencies().amountOf(CurrencyType::CHIPS);
    const double coins = user->currencies().amountOf(CurrencyType::COINS);
    const bool isForChips = view->exchangeType() == MarketExchangeView::EXCHANGE_TYPE_COINS;
    if (isForChips) {
        view->setSliderModel(CHIPS_FOR_A_COIN, std::floor(chips / CHIPS_FOR_A_COIN) * CHIPS_FOR_A_COIN,
                             CHIPS_FOR_A_COIN);
    } else {
        view->setSliderModel(1, coins, 1);
    }
    if (isForChips ? chips >= CHIPS_FOR_A_COIN : coins > 0) {
        view->setSliderEnabled();
        view->showExchangeButton();
        view->showOk();
    } else {
        view->setSliderDisabled();
        view->showBuyButton();
        view->showScarcity();
    }
    view->setUserChips(chips);
    view->setUserRespects(user->respects().availableAmount());
    view->setUserMessages(user->currencies().amountOf(CurrencyType::SMS));
    view->setUserCoins(coins);
}

void MarketExchangeViewMediator::setCalculation() {
    const double given = view->sliderValue();
    view->setCalcSellingCurrency(given);
    switch (view->exchangeType()) {
        case MarketExchangeView::EXCHANGE_TYPE_RESPECTS:
            return view->setCalcResult(given * RESPECTS_OF_A_COIN);
        case MarketExchangeView::EXCHANGE_TYPE_MESSAGES:
            return view->setCalcResult(given * MESSAGES_OF_A_COIN);
        case MarketExchangeView::EXCHANGE_TYPE_COINS: return view->setCalcResult(given / CHIPS_FOR_A_COIN);
        default: view->setCalcResult(given * CHIPS_OF_A_COIN);
    }
}

void MarketExchangeViewMediator::onTypeChange() {
    view->setResultIcon();
    setCalculation();
    setViewModel();
    showPurchase();
}

void MarketExchangeViewMediator::exchange() {
    const double given = view->sliderValue();
    const auto change = [&](int wanted) {
        bus->raise(UserEvent::EXCHANGE_CURRENCY, {.coinsAmount = given, .currencyId = wanted});
    };
    switch (view->exchangeType()) {
        case MarketExchangeView::EXCHANGE_TYPE_RESPECTS:
            return bus->raise(UserEvent::BUY_RESPECTS, {.goldCoins = toInt32(given)});
        case MarketExchangeView::EXCHANGE_TYPE_MESSAGES: return change(CurrencyType::SMS);
        case MarketExchangeView::EXCHANGE_TYPE_COINS: return change(CurrencyType::COINS);
        default: change(CurrencyType::CHIPS);
    }
}

void MarketExchangeViewMediator::openCoins() {
    window->open({.openPage = "coins.caption"});
}

} // namespace poker::market
