#pragma once

#include "kernel/Number.h"
#include "player/user/records/UserProfileContract.h"

namespace poker::bonus {

struct GameCurrencyModel {
    double currencyId = NaN;
    double amount = NaN;
    RECORD_FIELDS(GameCurrencyModel, currencyId, amount)
};
// A prize. Its type says which of the others counts.
struct BonusContract {
    Text type; // "MONEY", "WHEEL_SPIN" or "VIP"
    Maybe<GameCurrencyModel> money;
    Text wheelType;
    int days = 0;
    RECORD_FIELDS(BonusContract, type, money, wheelType, days)
};

struct BonusConfigContract {
    double timePeriod = NaN; // minutes from one collection to the next
    List<BonusContract> bonusList;
    RECORD_FIELDS(BonusConfigContract, timePeriod, bonusList)
};
// The answer of "getBonusConfig".
struct BonusConfigContractWrapper {
    Maybe<BonusConfigContract> bonusConfig;
    Text lastTimeCollected; // ISO 8601; none for a new player
    RECORD_FIELDS(BonusConfigContractWrapper, bonusConfig, lastTimeCollected)
};
// The answer of "collectBonus".
struct CollectBonusResponseContract {
    Text lastTimeCollected;
    Maybe<BonusContract> bonus;
    RECORD_FIELDS(CollectBonusResponseContract, lastTimeCollected, bonus)
};

// The answer of "getWheelOfFortunePrizes".
struct PrizeContractWrapper {
    List<BonusContract> prizes; // by sector
    RECORD_FIELDS(PrizeContractWrapper, prizes)
};
// The answer of "wheelSpin".
struct WheelSpinContract {
    int sectorId = -1;
    Maybe<BonusContract> bonus;
    RECORD_FIELDS(WheelSpinContract, sectorId, bonus)
};
// The slot machine's answer: where each reel stops, and what that wins.
struct AutomateContract {
    List<int> combination;
    double winPrize = NaN;
    RECORD_FIELDS(AutomateContract, combination, winPrize)
};

// An award for a visit, or for installing the program on a phone.
struct NotificationVisitBonusContract {
    Maybe<player::UserVIPContract> vipModel;
    int currencyId = 0;
    double amount = NaN;
    RECORD_FIELDS(NotificationVisitBonusContract, vipModel, currencyId, amount)
};

} // namespace poker::bonus
