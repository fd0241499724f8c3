#pragma once

#include "notifications/Notification.h"
#include "player/gifts/GiftItemModel.h"
#include "player/user/UserBaseModel.h"

namespace poker::player {

struct NotificationGiftReceived final : notifications::Notification {
    NotificationGiftReceived(Ref<UserBaseModel> from, Ref<UserGiftItemModel> received)
        : sender(std::move(from)), gift(std::move(received)) {}
    const Ref<UserBaseModel> sender;
    const Ref<UserGiftItemModel> gift;
};

} // namespace poker::player
