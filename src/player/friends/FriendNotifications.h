#pragma once

#include "notifications/Notification.h"
#include "player/user/UserFriendsModel.h"

namespace poker::player {

// What concerns a friend is found by his global user id.
struct FriendNotification : notifications::Notification {
    explicit FriendNotification(Ref<UserFriendModel> person) : userFriend(std::move(person)) {}
    bool compareTo(const Any& globalUserId) const override {
        return userFriend->globalUserId() == globalUserId.text();
    }
    const Ref<UserFriendModel> userFriend;
};

// Somebody asks the player. Whoever shows it runs AcceptFriendshipCommand or DeclineFriendshipCommand.
struct NotificationAskOurFriendship final : FriendNotification {
    using FriendNotification::FriendNotification;
};

// Somebody has accepted.
struct NotificationConfirmedFriendship final : FriendNotification {
    using FriendNotification::FriendNotification;
};

} // namespace poker::player
