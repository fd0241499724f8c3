#include "foundation/Wiring.h"

#include "bonus/BonusEvent.h"
#include "bonus/BonusService.h"
#include "bonus/LaunchStake.h"
#include "bonus/MiniGamesPictures.h"
#include "bonus/MiniGamesService.h"
#include "bonus/automate/AutomateViewMediator.h"
#include "bonus/hourly/HourBonusMediator.h"
#include "bonus/popups/PopupBonusView.h"
#include "bonus/popups/PopupDailyBonusView.h"
#include "bonus/wheel/WheelOfFortuneViewMediator.h"

namespace poker::bonus {

void dressBonuses(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<BonusService, LaunchStake, MiniGamesPictures, MiniGamesService>();
    to.classes.map<popup::Window<popup::BonusGamesOpening>>().toSingleton<popup::WindowOf<PopupBonusView>>();
    to.events.map(BonusEvent::ON_COLLECT_BONUS).toCommand<CollectBonusCommand>();
    to.events.map(BonusEvent::ON_WHEEL_SPIN).toCommand<WheelSpinCommand>();
    to.events.map(BonusEvent::LAUNCH_AUTOMATE).toCommand<LaunchAutomateCommand>().oneAtATime();
    to.views.map<AutomateView>().toMediator<AutomateViewMediator>();
    to.views.map<WheelOfFortuneView>().toMediator<WheelOfFortuneViewMediator>();
    to.views.map<HourBonus>().toMediator<HourBonusMediator>();
    to.views.map<PopupBonusView>().toMediator<PopupBonusViewMediator>();
    to.views.map<PopupDailyBonusView>().toMediator<PopupDailyBonusViewMediator>();
    to.looks.add(dressBonuses);
}

} // namespace poker::bonus
