#include "player/currencies/CurrencyService.h"

#include "ads/IOfferWallAdsService.h"
#include "ads/RewardedVideoAdsService.h"
#include "connection/messaging/Builders.h"
#include "connection/providers/BillingProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "notifications/NotificationService.h"
#include "player/currencies/NotificationObtainCurrency.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/UserApplicationModel.h"

namespace poker::player {

bool CurrencyService::isConfigured(int id) {
    return id == CurrencyType::CHIPS || id == CurrencyType::CHIPS_TOURNEY || id == CurrencyType::COINS ||
           id == CurrencyType::SMS;
}

Ref<Currency> CurrencyService::getCurrency(int id, double amount) const {
    if (isConfigured(id)) return make<Currency>(id, amount);
    logger->error("currency id = {0}, is not valid. Use default currency: {1}", id, CurrencyType::CHIPS);
    return make<Currency>(CurrencyType::CHIPS, amount);
}

Currencies CurrencyService::getCurrencies(const GetUserCurrencyContract& balances) const {
    Currencies currencies;
    for (const auto& [id, amount] : balances.userCurrency) {
        if (isConfigured(id)) currencies.push_back(getCurrency(id, amount)); // respects and VIP are no money
    }
    // Everybody has chips: pushes change what is here.
    if (!currencyById(currencies, CurrencyType::CHIPS))
        currencies.insert(currencies.begin(), getCurrency(CurrencyType::CHIPS, 0));
    return currencies;
}

Currencies CurrencyService::getReward(double chips, double coins) const {
    Currencies reward;
    if (chips > 0) reward.push_back(getCurrency(CurrencyType::CHIPS, chips));
    if (coins > 0) reward.push_back(getCurrency(CurrencyType::COINS, coins));
    return reward;
}

double CurrencyService::getMyCurrencyAmount(int id) const {
    return user_->currencies().amountOf(id);
}

void CurrencyService::exchangeCurrency(double coinsAmount, unsigned requestedCurrencyId,
                                       const connection::Responder<ExchangeCurrencyContract>& responder) {
    provider->exchangeCurrency(coinsAmount, requestedCurrencyId).addResponder(responder).execute();
}

void CurrencyService::subscribeOnGameCurrency() {
    provider->currencyUpdateListener().addResultHandler(bind(this, &CurrencyService::onBalance)).execute();
}

void CurrencyService::onBalance(const CurrencyContract* balance) {
    if (!balance) return logger->error("invalid currency update");
    if (const Ref<Currency> held = user_->currencies().getCurrencyById(balance->currencyId)) {
        const double change = balance->amount - held->amount;
        logger->debug("currency update: {0}, change: {1}", *balance,
                      (change > 0 ? "+" : "") + numberText(change));
    }
    user_->updateCurrency(balance->currencyId, balance->amount);
}

void CurrencyService::subscribeCurrencyObtain() {
    billing->currencyObtainListener()
        .addResultHandler<Json>(bind(this, &CurrencyService::onObtained))
        .execute();
}

// Whoever has paid is offered no advertising any more.
void CurrencyService::onObtained() {
    notifications->addNotification<NotificationObtainCurrency>();
    if (video->isSupported()) video->setAvailable(false);
    offerWall->setAvailable(false);
}

} // namespace poker::player
