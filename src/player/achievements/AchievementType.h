#pragma once

#include <string>
#include <vector>

#include "kernel/Text.h"
#include "player/currencies/CurrencyService.h"

namespace poker::player {

// One level of an achievement.
struct AchievementModel : Object {
    int typeId = 0;
    int progressId = 0; // shown in roman numerals
    Text description;   // phrase keys
    Text captionTag;
    double goalCount = 0;
    Currencies reward;
    Text vkWallPostUrl;
    Text commonWallPostUrl;
};

struct AchievementTypeModel : Object {
    int id = 0;
    Text type; // "typeFirstBlood"
    Text iconURL;
    std::vector<Ref<AchievementModel>> achievements; // their goals grow
};

// How far a player has come in one of them.
class AchievementsBundle final : public Object {
public:
    explicit AchievementsBundle(Ref<AchievementTypeModel> type) : type_(std::move(type)) {}

    int id() const { return type_->id; }
    const Text& type() const { return type_->type; }
    const Text& iconURL() const { return type_->iconURL; }
    double progress() const { return progress_; }
    // Throws an Error for what is no number or below 0.
    void setProgress(double progress);

    // The level that a count is on the way to; none when all are reached.
    Ref<AchievementModel> getLevelAchievementByProgress(double progress) const;
    Ref<AchievementModel> getCurrentLevelAchievement() const {
        return getLevelAchievementByProgress(progress_);
    }
    // The highest one that is reached, or none.
    Ref<AchievementModel> getPrevLevelAchievement() const;
    Ref<AchievementModel> getNextLevelAchievement() const;
    Ref<AchievementModel> getLastLevelAchievement() const { return levelAt(type_->achievements.size() - 1); }
    bool isFinished() const { return !getCurrentLevelAchievement(); }

private:
    std::size_t positionOf(double progress) const;
    Ref<AchievementModel> levelAt(std::size_t position) const {
        return position < type_->achievements.size() ? type_->achievements[position] : nullptr;
    }

    Ref<AchievementTypeModel> type_;
    double progress_ = 0;
};

} // namespace poker::player
