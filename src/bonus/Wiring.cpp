#include "foundation/Wiring.h"

#include "bonus/BonusService.h"
#include "bonus/MiniGamesService.h"
#include "foundation/events/BonusEvent.h"

namespace poker::bonus {

using foundation::BonusEvent;

void wire(foundation::Wiring& to) {
    to.classes.singletons<BonusService, MiniGamesService>();
    to.events.map(BonusEvent::ON_COLLECT_BONUS).toCommand<CollectBonusCommand>();
    to.events.map(BonusEvent::ON_WHEEL_SPIN).toCommand<WheelSpinCommand>();
    to.events.map(BonusEvent::LAUNCH_AUTOMATE).toCommand<LaunchAutomateCommand>();
}

} // namespace poker::bonus
