#include "bonus/ShowDailyBonusCommand.h"

#include "bonus/BonusService.h"
#include "bonus/MiniGamesPictures.h"
#include "bonus/popups/PopupDailyBonusView.h"
#include "lobby/OpenLobby.h"
#include "popup/PopupManager.h"

namespace poker::bonus {

void ShowDailyBonusCommand::execute() {
    const Ref<DailyBonusModel> daily = bonuses->daily();
    if (!daily) return dispatchComplete(false);
    daily->getConfig().then(bind(this, &ShowDailyBonusCommand::onConfig),
                            bind(this, [this](const Ref<Error>& error) {
                                logger->warn("no daily bonus: {0}", error->text());
                                dispatchComplete(false);
                            }));
}

void ShowDailyBonusCommand::onConfig() {
    const Ref<DailyBonusModel> daily = bonuses->daily();
    if (!daily->isBonusAvailable() || !lobby->isOpen()) return dispatchComplete(true);
    if (daily->currentDay() > static_cast<int>(daily->bonusList().size())) return dispatchComplete(false);
    if (!daily->isWheelSpinBonus()) return show();
    loaded_ = pictures->use(bind(this, &ShowDailyBonusCommand::show));
}

void ShowDailyBonusCommand::show() {
    logger->debug("current day: {0}", bonuses->daily()->currentDay());
    if (lobby->isOpen()) popups->showPopup<PopupDailyBonusView>();
    loaded_ = nullptr; // the window keeps them now
    dispatchComplete(true);
}

} // namespace poker::bonus
