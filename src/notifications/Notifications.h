#pragma once

#include "achievements/AchievementType.h"
#include "collections/CollectionModel.h"
#include "gifts/GiftItemModel.h"
#include "market/Currency.h"
#include "notifications/Notification.h"
#include "user/LevelAndStatusService.h"
#include "user/UserBaseModel.h"

namespace poker::notifications {

struct NotificationBuyVIP final : Notification {};
struct NotificationObtainCurrency final : Notification {};
struct NotificationSocialAuthGuest final : Notification {};
struct NotificationVIPBonus final : Notification {};

struct NotificationGiftReceived final : Notification {
    NotificationGiftReceived(Ref<user::UserBaseModel> from, Ref<gifts::UserGiftItemModel> received)
        : sender(std::move(from)), gift(std::move(received)) {}
    const Ref<user::UserBaseModel> sender;
    const Ref<gifts::UserGiftItemModel> gift;
};

struct NotificationMobileInstall final : Notification {
    explicit NotificationMobileInstall(Ref<market::Currency> amount) : award(std::move(amount)) {}
    const Ref<market::Currency> award;
};

struct NotificationNewAchievement final : Notification {
    explicit NotificationNewAchievement(Ref<achievements::AchievementModel> level)
        : achievement(std::move(level)) {}
    const Ref<achievements::AchievementModel> achievement;
};

struct NotificationNewLevel final : Notification {
    explicit NotificationNewLevel(Ref<user::LevelConfigModel> reached) : level(std::move(reached)) {}
    const Ref<user::LevelConfigModel> level;
};

struct NotificationOnCollectionFull final : Notification {
    explicit NotificationOnCollectionFull(Ref<collections::CollectionModel> full)
        : collection(std::move(full)) {}
    const Ref<collections::CollectionModel> collection;
};

struct NotificationOnCollectionItem final : Notification {
    NotificationOnCollectionItem(Ref<collections::CollectionModel> its,
                                 Ref<collections::CollectionItemModel> found)
        : collection(std::move(its)), item(std::move(found)) {}
    const Ref<collections::CollectionModel> collection;
    const Ref<collections::CollectionItemModel> item;
};

struct NotificationOurSocialProfileUnlocked final : Notification {
    explicit NotificationOurSocialProfileUnlocked(Ref<user::UserBaseModel> by) : viewer(std::move(by)) {}
    const Ref<user::UserBaseModel> viewer;
};

struct NotificationRespectReceived final : Notification {
    explicit NotificationRespectReceived(Ref<user::UserBaseModel> from) : sender(std::move(from)) {}
    const Ref<user::UserBaseModel> sender;
};

struct NotificationVisitBonus final : Notification {
    // None: the visit has brought VIP.
    explicit NotificationVisitBonus(Ref<market::Currency> amount) : award(std::move(amount)) {}
    const Ref<market::Currency> award;
};

} // namespace poker::notifications
