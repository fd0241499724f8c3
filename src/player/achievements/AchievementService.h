#pragma once

#include "connection/messaging/LoadingModel.h"
#include "player/achievements/AchievementType.h"
#include "player/achievements/records/AchievementContracts.h"

namespace poker::notifications {
class NotificationService;
}

namespace poker::connection {
class PokerUserProvider;
}

namespace poker::player {

class CurrencyService;
class UserApplicationModel;

// All achievements there are, and those that the signed-in player completes.
class AchievementService final : public connection::LoadingModel {
public:
    // The phrase key of a level's caption: level 0 has no number in it.
    static std::string getCaptionTag(const std::string& tag, int progressId);
    // Types that the server still counts, but the game doesn't show any more.
    static bool isDeprecatedAchievementsType(const Text& type);

    Promise<AchievementConfigContract> loadAchievementsConfig();
    AchievementsBundles getDefaultUserAchievements() const;
    // With the counts that the server tells.
    AchievementsBundles getUserAchievements(const UserAchievementsContract& counts) const;
    void subscribeOnAchievementProgress();

private:
    void onConfig(const AchievementConfigContract& config);
    void onProgress(const AchievementProgressContract* progress);
    void onNewAchievement(const Ref<AchievementModel>& level);

    Inject<CurrencyService, LATE> currencies;
    Inject<UserApplicationModel, LATE> user;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<notifications::NotificationService, LATE> notifications;
    Load<AchievementConfigContract> load_{foundation::Rejected::FORGOTTEN};
    std::vector<Ref<AchievementTypeModel>> types_;
};

} // namespace poker::player
