#pragma once

#include "connection/messaging/Responder.h"
#include "foundation/models/Model.h"
#include "player/currencies/Currency.h"
#include "player/currencies/records/CurrencyContracts.h"

namespace poker::notifications {
class NotificationService;
}

namespace poker::ads {
class IOfferWallAdsService;
class RewardedVideoAdsService;
} // namespace poker::ads

namespace poker::connection {
class BillingProvider;
class PokerUserProvider;
} // namespace poker::connection
namespace poker::player {

class UserApplicationModel;

// What the signed-in player can pay, and every amount that catalogues and prizes name.
class CurrencyService final : public foundation::Model {
public:
    // In coins: another player's social profile, and a new nickname.
    static constexpr unsigned UNLOCK_SOCIAL_PRICE = 4;
    static constexpr int CHANGE_NICK_PRICE = 5;

    // The currencies that a player can hold: chips, tourney chips, coins and messages.
    static bool isConfigured(int id);
    // An amount of a currency that isn't configured becomes chips.
    Ref<Currency> getCurrency(int id, double amount) const;
    Currencies getCurrencies(const GetUserCurrencyContract& balances) const;
    // What a level or an achievement brings: those of the two that are above 0.
    Currencies getReward(double chips, double coins) const;

    bool isCurrencyAvailable(const Currency& price) const {
        return isCurrencyAvailableById(price.id, price.amount);
    }
    bool isCurrencyAvailableById(int id, double amount) const { return getMyCurrencyAmount(id) >= amount; }
    double getMyCurrencyAmount(int id) const;

    void exchangeCurrency(double coinsAmount, unsigned requestedCurrencyId,
                          const connection::Responder<ExchangeCurrencyContract>& responder);

    // The server tells each new balance.
    void subscribeOnGameCurrency();
    void subscribeCurrencyObtain();

private:
    void onBalance(const CurrencyContract* balance);
    void onObtained();

    Inject<UserApplicationModel> user_;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<connection::BillingProvider, LATE> billing;
    Inject<ads::RewardedVideoAdsService, LATE> video;
    Inject<notifications::NotificationService, LATE> notifications;
    Inject<ads::IOfferWallAdsService, LATE> offerWall;
};

} // namespace poker::player
