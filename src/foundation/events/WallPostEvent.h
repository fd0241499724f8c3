#pragma once

#include "kernel/Event.h"

namespace poker::foundation {

// Invitations, wall posts, photo saving.
class WallPostEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<WallPostEvent> INVITE_FRIEND{"invite_friend"};
    static constexpr EventName<WallPostEvent> POST_NEW_LEVEL{"post_newLevel"};
    static constexpr EventName<WallPostEvent> POST_NEW_STATUS{"post_newStatus"};
    static constexpr EventName<WallPostEvent> POST_NEW_ACHIEVEMENT{"post_newAchievement"};
    static constexpr EventName<WallPostEvent> POST_NEW_GIFT{"post_newGift"};
    static constexpr EventName<WallPostEvent> POST_NEW_ELEMENT_COLLECTION{"post_newElementCollection"};
    static constexpr EventName<WallPostEvent> POST_FULL_COLLECTION{"post_fullCollection"};
    static constexpr EventName<WallPostEvent> POST_VIP_STATUS{"post_vipStatus"};
    static constexpr EventName<WallPostEvent> SAVE_PHOTO{"SAVE_PHOTO"};
    static constexpr EventName<WallPostEvent> POST_LOYALTY{"post_loyalty"};
};

} // namespace poker::foundation
