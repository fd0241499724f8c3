#pragma once

#include "notifications/Notification.h"
#include "player/achievements/AchievementType.h"
#include "player/collections/CollectionModel.h"

// What the player may post on his wall, each with the item of the inbox that offers it.
namespace poker::social {

struct LevelPost {
    Ref<notifications::Notification> notification;
    int level = 0; // that he has completed
};
struct AchievementPost {
    Ref<notifications::Notification> notification;
    Ref<player::AchievementModel> prevAchievement;
};
struct CollectionPost {
    Ref<notifications::Notification> notification;
    Ref<player::CollectionModel> collectionModel;
    Ref<player::CollectionItemModel> collectionItemModel; // none: the whole collection
};
// A picture that goes to an album of his, as a PNG file.
struct Photo {
    std::string png;
    Ref<notifications::Notification> notification;
};

} // namespace poker::social
