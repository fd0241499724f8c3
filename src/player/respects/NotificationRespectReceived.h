#pragma once

#include "notifications/Notification.h"
#include "player/user/UserBaseModel.h"

namespace poker::player {

struct NotificationRespectReceived final : notifications::CountedNotification {
    explicit NotificationRespectReceived(Ref<UserBaseModel> from) : sender(std::move(from)) {}
    const Ref<UserBaseModel> sender;

protected:
    bool isSameAs(const notifications::Notification& next) const override {
        return static_cast<const NotificationRespectReceived&>(next).sender->globalUserId() ==
               sender->globalUserId();
    }
};

} // namespace poker::player
