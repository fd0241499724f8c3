#include "player/currencies/CurrencyService.h"

#include "ads/IOfferWallAdsService.h"
#include "ads/RewardedVideoAdsService.h"
#include "connection/messaging/Builders.h"
#include "connection/providers/BillingProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "notifications/NotificationService.h"
#include "player/currencies/CurrencyNotification.h"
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
    // Respects and VIP turn into chips: the first entry of a currency is the one that counts.
    for (const auto& [id, amount] : balances.userCurrency) {
        if (!CurrencyType::isValid(id)) continue;
        const Ref<Currency> currency = getCurrency(id, amount);
        const bool isThere = std::any_of(currencies.begin(), currencies.end(),
                                         [&](const auto& other) { return other->id == currency->id; });
        if (!isThere) currencies.push_back(currency);
    }
    return currencies;
}

Currencies CurrencyService::getReward(double chips, double coins) const {
    Currencies reward;
    if (chips > 0) reward.push_back(getCurrency(CurrencyType::CHIPS, chips));
    if (coins > 0) reward.push_back(getCurrency(CurrencyType::COINS, coins));
    return reward;
}

double CurrencyService::getMyCurrencyAmount(int id) const {
    return user_->getCurrencyAmountById(id);
}

void CurrencyService::exchangeCurrency(double coinsAmount, unsigned requestedCurrencyId,
                                       const connection::Responder<ExchangeCurrencyContract>& responder) {
    injector->get<connection::PokerUserProvider>()
        ->exchangeCurrency(coinsAmount, requestedCurrencyId)
        .addResponder(responder)
        .execute();
}

void CurrencyService::subscribeOnGameCurrency() {
    injector->get<connection::PokerUserProvider>()
        ->currencyUpdateListener()
        .addResultHandler(bind(this, &CurrencyService::onBalance))
        .execute();
}

void CurrencyService::onBalance(const CurrencyContract* balance) {
    if (!balance) return logger->error("invalid currency update");
    if (const Ref<Currency> held = user_->currencies().getCurrencyById(balance->currencyId)) {
        const double change = balance->amount - held->amount;
        logger->debug("currency update: {0}, change: {1}", *balance,
                      (change > 0 ? "+" : "") + std::string(NumberText(change).data()));
    }
    user_->updateCurrency(balance->currencyId, balance->amount);
}

void CurrencyService::subscribeCurrencyObtain() {
    injector->get<connection::BillingProvider>()
        ->currencyObtainListener()
        .addResultHandler<Json>(bind(this, &CurrencyService::onObtained))
        .execute();
}

// Whoever has paid is offered no advertising any more.
void CurrencyService::onObtained() {
    injector->get<notifications::NotificationService>()->addNotification<NotificationObtainCurrency>();
    const auto video = injector->get<ads::RewardedVideoAdsService>();
    if (video->isSupported()) video->setAvailable(false);
    injector->get<ads::IOfferWallAdsService>()->setAvailable(false);
}

} // namespace poker::player
