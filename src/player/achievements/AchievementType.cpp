#include "player/achievements/AchievementType.h"

#include "kernel/Error.h"

namespace poker::player {

void AchievementsBundle::setProgress(double progress) {
    if (!(progress >= 0)) throw Error("Value must should be greater 0");
    progress_ = progress;
}

std::size_t AchievementsBundle::positionOf(double progress) const {
    std::size_t position = 0;
    while (position < type_->achievements.size() && type_->achievements[position]->goalCount <= progress)
        ++position;
    return position;
}

Ref<AchievementModel> AchievementsBundle::getLevelAchievementByProgress(double progress) const {
    return levelAt(positionOf(progress));
}
Ref<AchievementModel> AchievementsBundle::getPrevLevelAchievement() const {
    return levelAt(positionOf(progress_) - 1);
}
Ref<AchievementModel> AchievementsBundle::getNextLevelAchievement() const {
    return levelAt(positionOf(progress_) + 1);
}

} // namespace poker::player
