#pragma once

#include "foundation/records/StatusConfigModel.h"
#include "player/currencies/CurrencyService.h"
#include "player/user/UserPart.h"
#include "player/user/records/ProgressContracts.h"

namespace poker::notifications {
class NotificationService;
}

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::connection {
class PokerUserProvider;
}

namespace poker::player {

class UserApplicationModel;

struct LevelConfigModel : Object {
    int level = 0;
    double requiredExperience = 0;
    Currencies reward;
    // The one that reaching this level completes.
    int passedLevel() const { return level - 1; }
};

struct UserLevelProgressVO {
    double progress = 0; // inside the level
    double required = 0; // by the whole level; 0 on the last one
};

// Experience makes levels, reputation makes statuses.
class LevelAndStatusService final : public connection::LoadingModel {
public:
    Promise<UserProgressConfigContract> loadConfig();
    void subscribeOnLevelProgress();

    // None below the first row.
    Ref<LevelConfigModel> getLevelConfigByUserExperience(double experience) const;
    Maybe<foundation::StatusConfigModel> getStatusByReputation(double reputation) const;
    UserLevelProgressVO getUserLevelProgress(double experience) const;

private:
    void onConfig(const UserProgressConfigContract& config);
    void onLevelProgress(const LevelProgressContract* progress);

    Inject<UserApplicationModel> user_;
    Inject<CurrencyService, LATE> currencies;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<foundation::ApplicationProperties, LATE> properties;
    Inject<notifications::NotificationService, LATE> notifications;
    Load<UserProgressConfigContract> load_{foundation::Rejected::FORGOTTEN};
    std::vector<Ref<LevelConfigModel>> levels_;
    std::vector<foundation::StatusConfigModel> statuses_;
};

} // namespace poker::player
