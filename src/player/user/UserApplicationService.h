#pragma once

#include "bonus/records/BonusContracts.h"
#include "foundation/models/Model.h"
#include "player/user/records/UnlockContracts.h"

namespace poker::player {
class UserApplicationModel;
class UserService;
} // namespace poker::player

namespace poker::notifications {
class NotificationService;
}

namespace poker::connection {
class PokerUserProvider;
}

namespace poker::player {

// What the server tells the signed-in player about his account.
class UserApplicationService final : public foundation::Model {
public:
    void subscribeOnOurSocialProfileUnlocked();
    void subscribeOnVisitBonus();
    void subscribeOnMobileInstallAward();

private:
    void onProfileUnlocked(const OurSocialProfileUnlockContract* viewer);
    void onVisitBonus(const bonus::NotificationVisitBonusContract* award);
    void onInstallAward(const bonus::NotificationVisitBonusContract* award);

    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<notifications::NotificationService, LATE> notifications;
    Inject<UserService, LATE> users;
    Inject<UserApplicationModel, LATE> user;
};

} // namespace poker::player
