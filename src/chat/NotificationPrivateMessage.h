#pragma once

#include "notifications/Notification.h"
#include "player/user/UserBaseModel.h"

namespace poker::chat {

// Somebody has written to the player. It is found by his global user id.
struct NotificationPrivateMessage final : notifications::CountedNotification {
    explicit NotificationPrivateMessage(Ref<player::UserBaseModel> from) : sender(std::move(from)) {}
    bool compareTo(const Any& globalUserId) const override {
        return sender->globalUserId() == globalUserId.text();
    }
    const Ref<player::UserBaseModel> sender;

protected:
    bool isSameAs(const notifications::Notification& next) const override {
        return static_cast<const NotificationPrivateMessage&>(next).sender->globalUserId() ==
               sender->globalUserId();
    }
};

} // namespace poker::chat
