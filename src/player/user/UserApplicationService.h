#pragma once

#include "bonus/records/BonusContracts.h"
#include "foundation/models/Model.h"
#include "player/user/records/UnlockContracts.h"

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
};

} // namespace poker::player
