#include "session/sequences/ShowFirstLobbyPopupsCommand.h"

#include "bonus/ShowDailyBonusCommand.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "lobby/popups/FirstPopups.h"
#include "player/user/RateUsData.h"

namespace poker::session {

using foundation::SettingName;

void ShowFirstLobbyPopupsCommand::prepare() {
    if (foundation::SystemUtil::isDesktopOS()) add<lobby::ShowLoyaltyBonusCommand>();
    add<lobby::ShowMarketActionPopupCommand>();
    add<bonus::ShowDailyBonusCommand>();
    add<lobby::ShowPopupBenefitOfferWallCommand>();
}

void ShowFirstLobbyPopupsCommand::execute() {
    registerCompleteCallback(bind(this, &ShowFirstLobbyPopupsCommand::onEnd));
}

void ShowFirstLobbyPopupsCommand::onEnd() {
    if (settings->getSettingValue(SettingName::LAST_ENTRY_DATE) == 0)
        settings->setSetting(SettingName::LAST_ENTRY_DATE,
                             foundation::CurrentDateTimeUtil::getServerDateTime());
    player::RateUsData::settingsShowRateUs = settings->getSettingValue(SettingName::SHOW_RATE_US);
}

} // namespace poker::session
