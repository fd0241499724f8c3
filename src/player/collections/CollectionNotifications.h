#pragma once

#include "notifications/Notification.h"
#include "player/collections/CollectionModel.h"

namespace poker::player {

struct NotificationOnCollectionFull final : notifications::Notification {
    explicit NotificationOnCollectionFull(Ref<CollectionModel> full) : collection(std::move(full)) {}
    const Ref<CollectionModel> collection;
};

struct NotificationOnCollectionItem final : notifications::Notification {
    NotificationOnCollectionItem(Ref<CollectionModel> its, Ref<CollectionItemModel> found)
        : collection(std::move(its)), item(std::move(found)) {}
    const Ref<CollectionModel> collection;
    const Ref<CollectionItemModel> item;
};

} // namespace poker::player
