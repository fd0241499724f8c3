#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::player {

// A star that stands for so many respects.
struct RespectModel {
    int respectsAmount = 0;
    Text starName;
    Text iconUrl;
    Text vkWallPostUrl;
    Text commonWallPostUrl;
    RECORD_FIELDS(RespectModel, respectsAmount, starName, iconUrl, vkWallPostUrl, commonWallPostUrl)
};
// The answer of "getRespectStarConfig".
struct RespectsConfigContract {
    List<RespectModel> respectStars;
    RECORD_FIELDS(RespectsConfigContract, respectStars)
};

// Respects that a player has got in all.
struct UserRespectsContract {
    double amount = NaN;
    RECORD_FIELDS(UserRespectsContract, amount)
};
// Respects that the signed-in player may still give.
struct UserAvailableRespectsContract {
    double amount = NaN;
    RECORD_FIELDS(UserAvailableRespectsContract, amount)
};
// Somebody has given a respect.
struct GameRespectsContract {
    Text senderId;
    Text receiverId;
    int receiverRespectsAmount = 0;
    RECORD_FIELDS(GameRespectsContract, senderId, receiverId, receiverRespectsAmount)
};

} // namespace poker::player
