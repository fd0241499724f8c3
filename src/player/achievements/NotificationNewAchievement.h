#pragma once

#include "notifications/Notification.h"
#include "player/achievements/AchievementType.h"

namespace poker::player {

struct NotificationNewAchievement final : notifications::Notification {
    explicit NotificationNewAchievement(Ref<AchievementModel> level) : achievement(std::move(level)) {}
    const Ref<AchievementModel> achievement;
};

} // namespace poker::player
