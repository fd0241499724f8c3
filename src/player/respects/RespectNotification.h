#pragma once

#include "notifications/Notification.h"
#include "player/user/UserBaseModel.h"

namespace poker::player {

struct NotificationRespectReceived final : notifications::Notification {
    explicit NotificationRespectReceived(Ref<UserBaseModel> from) : sender(std::move(from)) {}
    const Ref<UserBaseModel> sender;
};

} // namespace poker::player
