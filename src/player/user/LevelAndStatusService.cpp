#include "player/user/LevelAndStatusService.h"

#include "connection/providers/PokerUserProvider.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "notifications/NotificationService.h"
#include "player/user/RateUsData.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserNotifications.h"
#include "player/user/UserProfileModel.h"
#include "runtime/WebBrowser.h"

namespace poker::player {

using connection::PokerUserProvider;
using foundation::StatusConfigModel;

Promise<UserProgressConfigContract> LevelAndStatusService::loadConfig() {
    return loadCatalogue(
        load_,
        {.ask = ask(&PokerUserProvider::getLevelsConfig),
         .isValid = [](const UserProgressConfigContract& answer) { return !answer.levels.empty(); },
         .failure = "Fail to load config"},
        bind(this, &LevelAndStatusService::onConfig));
}

void LevelAndStatusService::onConfig(const UserProgressConfigContract& config) {
    for (const LevelConfigContract& row : config.levels) {
        const auto level = make<LevelConfigModel>();
        level->level = row.level;
        level->requiredExperience = row.requiredExperience;
        level->reward = currencies->getReward(row.chipsAward, row.coinsAward);
        levels_.push_back(level);
    }
    statuses_.insert(statuses_.end(), config.statuses.begin(), config.statuses.end());
}

Ref<LevelConfigModel> LevelAndStatusService::getLevelConfigByUserExperience(double experience) const {
    for (auto row = levels_.rbegin(); row != levels_.rend(); ++row) {
        if ((*row)->requiredExperience <= experience) return *row;
    }
    return {};
}

Maybe<StatusConfigModel> LevelAndStatusService::getStatusByReputation(double reputation) const {
    for (auto row = statuses_.rbegin(); row != statuses_.rend(); ++row) {
        if (row->requiredRating <= reputation) return *row;
    }
    return {};
}

UserLevelProgressVO LevelAndStatusService::getUserLevelProgress(double experience) const {
    const Ref<LevelConfigModel> current = getLevelConfigByUserExperience(experience);
    if (!current) return {};
    const auto position = std::find(levels_.begin(), levels_.end(), current);
    const Ref<LevelConfigModel>& next = position + 1 == levels_.end() ? current : *(position + 1);
    return {experience - current->requiredExperience, next->requiredExperience - current->requiredExperience};
}

void LevelAndStatusService::subscribeOnLevelProgress() {
    provider->levelProgressListener()
        .addResultHandler(bind(this, &LevelAndStatusService::onLevelProgress))
        .fromCache(true)
        .execute();
}

void LevelAndStatusService::onLevelProgress(const LevelProgressContract* progress) {
    if (!progress || progress->experience == 0)
        return logger->warn("on level progress, experience: {0}", progress ? progress->experience : 0);
    UserProfileModel& profile = user_->profile();
    profile.experience.set(progress->experience);
    const Ref<LevelConfigModel> reached = getLevelConfigByUserExperience(profile.experience);
    if (!reached)
        return logger->error("expectedLevelConfig not found with experience: {0}", profile.experience.get());
    if (!(profile.pokerLevel < reached->level)) return;
    profile.pokerLevel.set(reached->level);
    if (foundation::EnvironmentUtil::isRurer4() && reached->level == 3) {
        try {
            WebBrowser::open(properties->getProperty("levelPage").text());
        } catch (...) {
            logger->warn("level page: {0}", currentError()->text());
        }
    }
    notifications->addNotification<NotificationNewLevel>(reached);
    RateUsData::setPokerLevel(reached->level);
}

} // namespace poker::player
