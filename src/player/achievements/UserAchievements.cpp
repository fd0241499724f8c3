#include "player/achievements/UserAchievements.h"

#include <cmath>

#include "connection/providers/PokerUserProvider.h"
#include "player/achievements/AchievementService.h"

namespace poker::player {

Ref<AchievementsBundle> UserAchievements::getAchievementsBundleByType(const Text& type) const {
    for (const Ref<AchievementsBundle>& bundle : bundles_) {
        if (bundle->type() == type) return bundle;
    }
    return {};
}

Ref<AchievementsBundle> UserAchievements::getAchievementsBundleById(int id) const {
    for (const Ref<AchievementsBundle>& bundle : bundles_) {
        if (bundle->id() == id) return bundle;
    }
    return {};
}

Promise<AchievementsBundles> UserAchievements::getAchievements(bool fromCache) {
    return load<AchievementsBundles, UserAchievementsContract>(
        load_, fromCache,
        {.ask = ask(&connection::PokerUserProvider::getUserAchievements, valid(userId())),
         .take =
             [this](const UserAchievementsContract& answer) {
                 return achievements->getUserAchievements(answer);
             },
         .failure = "Fail to get achievements"},
        bind(this, [this](const AchievementsBundles& loaded) { bundles_ = loaded; }));
}

void UserAchievements::changeProgress(const Text& type, double newProgress, double gain) {
    if (std::isnan(newProgress) || std::isnan(gain)) throw Error("values is NaN");
    const Ref<AchievementsBundle> bundle = getAchievementsBundleByType(type);
    if (!bundle) throw Error("Invalid achievement type: " + type);
    if (bundle->progress() > newProgress) return;
    const double before = newProgress - gain;
    if (before < 0) throw Error("prevProgress must be more than 0");
    const Ref<AchievementModel> earlier = bundle->getLevelAchievementByProgress(before);
    if (!earlier)
        return logger->debug("prev level achievement not found. All achievement are finished: {0}", type);
    bundle->setProgress(newProgress);
    const Ref<AchievementModel> current = bundle->getCurrentLevelAchievement();
    if (!current || earlier->progressId < current->progressId)
        newAchievementSignal.dispatch(bundle->getPrevLevelAchievement());
}

} // namespace poker::player
