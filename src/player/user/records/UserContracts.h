#pragma once

#include "foundation/text/OneLine.h"
#include "kernel/Number.h"

namespace poker::player {

// A player as other records name him.
struct UserBasicContract {
    Text globalUserId;
    Text nickName;
    RECORD_FIELDS(UserBasicContract, globalUserId, foundation::personName("nickName", nickName))
};

struct UserAvatarContract : UserBasicContract {
    Text photoBig;
    Text photoSmall;
    double pokerLevel = NaN;
    bool anonymous = false;
    bool vip = false;
    bool isMobile = false;
    RECORD_FIELDS(UserAvatarContract, base<UserBasicContract>, photoBig, photoSmall, pokerLevel, anonymous,
                  vip, isMobile)
};

// A player's identity in a social network.
struct SocialAttributesContract {
    Text socialId;
    Text socialType;
    Text link;
    RECORD_FIELDS(SocialAttributesContract, socialId, socialType, link)
};

// The answer of "getUserStatistics": always about the signed-in player.
struct UserStatisticsContract {
    std::uint32_t gamesPlayed = 0;
    std::uint32_t gamesWon = 0;
    Text bestCombo; // as card text
    std::uint32_t tourneysWon = 0;
    double maxWin = NaN;
    RECORD_FIELDS(UserStatisticsContract, gamesPlayed, gamesWon, bestCombo, tourneysWon, maxWin)
};

struct SocialFriendsGlobalIdsContract {
    List<Text> friendsGlobalIds;
    RECORD_FIELDS(SocialFriendsGlobalIdsContract, friendsGlobalIds)
};
struct PokerFriendsGlobalIdsContract {
    List<Text> confirmedFriendsGlobalIds;
    RECORD_FIELDS(PokerFriendsGlobalIdsContract, confirmedFriendsGlobalIds)
};

struct UserOnlineChangeContract {
    Text globalUserId;
    bool isOnline = false;
    RECORD_FIELDS(UserOnlineChangeContract, globalUserId, isOnline)
};
struct UsersListOnlineWrapperContract {
    Text usersListOnline; // joined with ","
    RECORD_FIELDS(UsersListOnlineWrapperContract, usersListOnline)
};

// The award for installing the program on a phone.
struct MobileInstallAwardContract {
    int currencyId = 0;
    double amount = NaN;
    bool isAwarded = false;
    RECORD_FIELDS(MobileInstallAwardContract, currencyId, amount, isAwarded)
};

} // namespace poker::player
