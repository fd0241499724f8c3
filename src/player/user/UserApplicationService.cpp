#include "player/user/UserApplicationService.h"

#include <cmath>

#include "connection/providers/PokerUserProvider.h"
#include "notifications/NotificationService.h"
#include "player/currencies/CurrencyService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserNotifications.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserService.h"

namespace poker::player {

using bonus::NotificationVisitBonusContract;

void UserApplicationService::subscribeOnOurSocialProfileUnlocked() {
    provider->ourSocialProfileUnlockedListener()
        .addResultHandler(bind(this, &UserApplicationService::onProfileUnlocked))
        .execute();
}

void UserApplicationService::onProfileUnlocked(const OurSocialProfileUnlockContract* viewer) {
    const auto player = viewer ? users->getOrCreateUserBaseModel(viewer->globalUserId) : Ref<UserBaseModel>();
    if (!player)
        return logger->error("on our social profile unlock. Invalid contract: {0}",
                             viewer ? Any(*viewer) : Any());
    user->profile().addViewer(viewer->globalUserId, viewer->nickname);
    player->getAvatarModel().then(bind(this, [this, player] {
        notifications->addNotification<NotificationOurSocialProfileUnlocked>(player);
    }));
}

void UserApplicationService::subscribeOnVisitBonus() {
    provider->onNotificationBonusListener()
        .addResultHandler(bind(this, &UserApplicationService::onVisitBonus))
        .fromCache(true)
        .execute();
}

// Without an amount it is VIP that was given.
void UserApplicationService::onVisitBonus(const NotificationVisitBonusContract* award) {
    if (!award) return;
    logger->debug("onNotificationBonus, contract: {0}", *award);
    Ref<Currency> currency;
    if (award->amount != 0 && !std::isnan(award->amount) && CurrencyService::isConfigured(award->currencyId))
        currency = make<Currency>(award->currencyId, award->amount);
    notifications->addNotification<NotificationVisitBonus>(currency);
}

void UserApplicationService::subscribeOnMobileInstallAward() {
    provider->mobileInstallAward()
        .addResultHandler(bind(this, &UserApplicationService::onInstallAward))
        .fromCache(true)
        .execute();
}

void UserApplicationService::onInstallAward(const NotificationVisitBonusContract* award) {
    if (!award) return;
    if (!CurrencyService::isConfigured(award->currencyId))
        return logger->error("mobile install award in an unknown currency: {0}", *award);
    notifications->addNotification<NotificationMobileInstall>(
        make<Currency>(award->currencyId, award->amount));
}

} // namespace poker::player
