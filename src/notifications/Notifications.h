#pragma once

#include "notifications/Notification.h"
#include "player/achievements/AchievementType.h"
#include "player/collections/CollectionModel.h"
#include "player/currencies/Currency.h"
#include "player/gifts/GiftItemModel.h"
#include "player/user/LevelAndStatusService.h"
#include "player/user/UserBaseModel.h"

namespace poker::notifications {

struct NotificationBuyVIP final : Notification {};
struct NotificationObtainCurrency final : Notification {};
struct NotificationSocialAuthGuest final : Notification {};
struct NotificationVIPBonus final : Notification {};

struct NotificationGiftReceived final : Notification {
    NotificationGiftReceived(Ref<player::UserBaseModel> from, Ref<player::UserGiftItemModel> received)
        : sender(std::move(from)), gift(std::move(received)) {}
    const Ref<player::UserBaseModel> sender;
    const Ref<player::UserGiftItemModel> gift;
};

struct NotificationMobileInstall final : Notification {
    explicit NotificationMobileInstall(Ref<player::Currency> amount) : award(std::move(amount)) {}
    const Ref<player::Currency> award;
};

struct NotificationNewAchievement final : Notification {
    explicit NotificationNewAchievement(Ref<player::AchievementModel> level)
        : achievement(std::move(level)) {}
    const Ref<player::AchievementModel> achievement;
};

struct NotificationNewLevel final : Notification {
    explicit NotificationNewLevel(Ref<player::LevelConfigModel> reached) : level(std::move(reached)) {}
    const Ref<player::LevelConfigModel> level;
};

struct NotificationOnCollectionFull final : Notification {
    explicit NotificationOnCollectionFull(Ref<player::CollectionModel> full) : collection(std::move(full)) {}
    const Ref<player::CollectionModel> collection;
};

struct NotificationOnCollectionItem final : Notification {
    NotificationOnCollectionItem(Ref<player::CollectionModel> its, Ref<player::CollectionItemModel> found)
        : collection(std::move(its)), item(std::move(found)) {}
    const Ref<player::CollectionModel> collection;
    const Ref<player::CollectionItemModel> item;
};

struct NotificationOurSocialProfileUnlocked final : Notification {
    explicit NotificationOurSocialProfileUnlocked(Ref<player::UserBaseModel> by) : viewer(std::move(by)) {}
    const Ref<player::UserBaseModel> viewer;
};

struct NotificationRespectReceived final : Notification {
    explicit NotificationRespectReceived(Ref<player::UserBaseModel> from) : sender(std::move(from)) {}
    const Ref<player::UserBaseModel> sender;
};

struct NotificationVisitBonus final : Notification {
    // None: the visit has brought VIP.
    explicit NotificationVisitBonus(Ref<player::Currency> amount) : award(std::move(amount)) {}
    const Ref<player::Currency> award;
};

} // namespace poker::notifications
