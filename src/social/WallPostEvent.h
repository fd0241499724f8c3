#pragma once

#include "kernel/Event.h"

namespace poker::notifications {
class Notification;
}
namespace poker::player {
class UserFriendModel;
}
namespace poker::social {
struct AchievementPost;
struct CollectionPost;
struct LevelPost;
struct Photo;
} // namespace poker::social

namespace poker::foundation {

// Invitations, wall posts, photo saving.
class WallPostEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<WallPostEvent, Ref<player::UserFriendModel>> INVITE_FRIEND{"invite_friend"};
    static constexpr EventName<WallPostEvent, social::LevelPost> POST_NEW_LEVEL{"post_newLevel"};
    static constexpr EventName<WallPostEvent> POST_NEW_STATUS{"post_newStatus"};
    static constexpr EventName<WallPostEvent, social::AchievementPost> POST_NEW_ACHIEVEMENT{
        "post_newAchievement"};
    static constexpr EventName<WallPostEvent, Ref<notifications::Notification>> POST_NEW_GIFT{"post_newGift"};
    static constexpr EventName<WallPostEvent, social::CollectionPost> POST_NEW_ELEMENT_COLLECTION{
        "post_newElementCollection"};
    static constexpr EventName<WallPostEvent, social::CollectionPost> POST_FULL_COLLECTION{
        "post_fullCollection"};
    static constexpr EventName<WallPostEvent, Ref<notifications::Notification>> POST_VIP_STATUS{
        "post_vipStatus"};
    static constexpr EventName<WallPostEvent, social::Photo> SAVE_PHOTO{"SAVE_PHOTO"};
    static constexpr EventName<WallPostEvent> POST_LOYALTY{"post_loyalty"};
};

} // namespace poker::foundation
