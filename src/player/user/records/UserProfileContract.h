#pragma once

#include <map>

#include "player/user/records/UserContracts.h"

namespace poker::player {

struct UserVIPContract {
    Text endDate; // ISO 8601, UTC
    std::uint32_t rotateCount = 0;
    std::uint32_t availableProfileCount = 0;
    RECORD_FIELDS(UserVIPContract, endDate, rotateCount, availableProfileCount)
};

struct UserProfileContract : UserAvatarContract {
    double experience = NaN;
    Text bestCombo; // as card text
    double gamesPlayed = NaN;
    double gamesWon = NaN;
    double maxWin = NaN;
    std::map<std::string, Text> openedUsers; // nicknames by global user id
    double reputation = NaN;
    double tourneysPlayed = NaN;
    double tourneysWon = NaN;
    std::map<std::string, Text> viewers;
    double visitsInARowCounter = NaN;
    // Only of the signed-in player:
    Maybe<UserVIPContract> userVIPModel;
    int tutorialStepsPassed = 0;
    bool groupMember = false;
    Text lastAdsView; // ISO 8601
    double adsViews = 0;
    double spentMoney = 0;
    bool isNickWasChanged = false;

    RECORD_FIELDS(UserProfileContract, base<UserAvatarContract>, experience, bestCombo, gamesPlayed, gamesWon,
                  maxWin, openedUsers, reputation, tourneysPlayed, tourneysWon, viewers, visitsInARowCounter,
                  userVIPModel, tutorialStepsPassed, groupMember, lastAdsView, adsViews, spentMoney,
                  isNickWasChanged)
};

// The answer of "getStrangeUserInfo".
struct UserProfileContractWrapper {
    Maybe<UserProfileContract> profile;
    Maybe<SocialAttributesContract> social; // of a profile that the player has opened
    RECORD_FIELDS(UserProfileContractWrapper, profile, social)
};

// The answer of "getMyUserInfo".
struct GetMyUserInfoContract {
    Maybe<UserProfileContract> profile;
    double serverTimeMilliseconds = NaN;
    Text videoBanEndDate; // ISO 8601
    Text videoBanReasonTag;
    bool isPaid = false;
    RECORD_FIELDS(GetMyUserInfoContract, profile, serverTimeMilliseconds, videoBanEndDate, videoBanReasonTag,
                  isPaid)
};

} // namespace poker::player
