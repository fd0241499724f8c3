#pragma once

#include <map>

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::player {

struct AchievementContract {
    int id = 0;
    double chipsAward = NaN;
    double coinsAward = NaN;
    double goalCount = NaN;
    RECORD_FIELDS(AchievementContract, id, chipsAward, coinsAward, goalCount)
};
// A type, and its levels from the lowest up.
struct AchievementTypeContract {
    int id = 0;
    Text achieveType;
    List<AchievementContract> achievements;
    Text achieveIconURL;
    Text commonWallPostUrl;
    Text vkWallPostUrl;
    RECORD_FIELDS(AchievementTypeContract, id, achieveType, achievements, achieveIconURL, commonWallPostUrl,
                  vkWallPostUrl)
};
// The answer of "getAchievementsConfig".
struct AchievementConfigContract {
    List<AchievementTypeContract> achievements;
    RECORD_FIELDS(AchievementConfigContract, achievements)
};

struct AchievementCountContract {
    double currentCount = NaN;
    RECORD_FIELDS(AchievementCountContract, currentCount)
};
// The answer of "getUserAchievements": counts by type.
struct UserAchievementsContract {
    std::map<std::string, AchievementCountContract> achievements;
    RECORD_FIELDS(UserAchievementsContract, achievements)
};
struct AchievementProgressContract {
    Text achieveType;
    double progress = NaN; // the new count
    double gain = NaN;     // what has been added to it
    RECORD_FIELDS(AchievementProgressContract, achieveType, progress, gain)
};

} // namespace poker::player
