#pragma once

#include "foundation/records/StatusConfigModel.h"
#include "kernel/Number.h"
#include "player/user/records/UserProfileContract.h"

namespace poker::player {

// A row of the level table.
struct LevelConfigContract {
    int level = 0;
    int requiredExperience = 0;
    double chipsAward = NaN;
    double coinsAward = NaN;
    Text commonWallPostUrl;
    Text vkWallPostUrl;
    RECORD_FIELDS(LevelConfigContract, level, requiredExperience, chipsAward, coinsAward, commonWallPostUrl,
                  vkWallPostUrl)
};
// The answer of "getLevelsConfig". Both tables ascend.
struct UserProgressConfigContract {
    List<LevelConfigContract> levels;
    List<foundation::StatusConfigModel> statuses;
    RECORD_FIELDS(UserProgressConfigContract, levels, statuses)
};
struct LevelProgressContract {
    std::uint32_t experience = 0; // in all
    RECORD_FIELDS(LevelProgressContract, experience)
};

struct UserVIPContractWrapper {
    Maybe<UserVIPContract> vipModel;
    RECORD_FIELDS(UserVIPContractWrapper, vipModel)
};
struct VIPOfferContract {
    std::uint32_t offerId = 0;
    std::uint32_t days = 0;
    std::uint32_t currencyId = 0;
    double price = NaN;
    std::uint32_t anotherCurrencyId = 0;
    double anotherPrice = NaN;
    RECORD_FIELDS(VIPOfferContract, offerId, days, currencyId, price, anotherCurrencyId, anotherPrice)
};
// What VIP brings.
struct VIPPrivileges {
    std::uint32_t dailyBonusCurrencyId = 0;
    std::uint32_t dailyBonusAmount = 0;
    std::uint32_t rotateCount = 0;                      // free spins of the slot machine
    std::uint32_t availableProfileCountInVIPStatus = 0; // social profiles opened free of charge
    RECORD_FIELDS(VIPPrivileges, dailyBonusCurrencyId, dailyBonusAmount, rotateCount,
                  availableProfileCountInVIPStatus)
};
// The answer of "getVIPOffersList".
struct VIPOffersVectorContract {
    Maybe<VIPPrivileges> privileges;
    List<VIPOfferContract> offers;
    RECORD_FIELDS(VIPOffersVectorContract, privileges, offers)
};

} // namespace poker::player
