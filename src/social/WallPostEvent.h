#pragma once

#include "kernel/Event.h"

namespace poker::notifications {
class Notification;
} // namespace poker::notifications
namespace poker::player {
class UserFriendModel;
} // namespace poker::player

namespace poker::social {

struct AchievementPost;
struct CollectionPost;
struct LevelPost;
struct Photo;

// Invitations, wall posts, photo saving.
class WallPostEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<WallPostEvent, Ref<player::UserFriendModel>> INVITE_FRIEND{"invite_friend"};
    static constexpr EventName<WallPostEvent, LevelPost> POST_NEW_LEVEL{"post_newLevel"};
    static constexpr EventName<WallPostEvent> POST_NEW_STATUS{"post_newStatus"};
    static constexpr EventName<WallPostEvent, AchievementPost> POST_NEW_ACHIEVEMENT{"post_newAchievement"};
    static constexpr EventName<WallPostEvent, Ref<notifications::Notification>> POST_NEW_GIFT{"post_newGift"};
    static constexpr EventName<WallPostEvent, CollectionPost> POST_NEW_ELEMENT_COLLECTION{
        "post_newElementCollection"};
    static constexpr EventName<WallPostEvent, CollectionPost> POST_FULL_COLLECTION{"post_fullCollection"};
    static constexpr EventName<WallPostEvent, Ref<notifications::Notification>> POST_VIP_STATUS{
        "post_vipStatus"};
    static constexpr EventName<WallPostEvent, Photo> SAVE_PHOTO{"SAVE_PHOTO"};
    static constexpr EventName<WallPostEvent> POST_LOYALTY{"post_loyalty"};
};

} // namespace poker::social
