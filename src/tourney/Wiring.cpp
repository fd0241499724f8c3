#include "foundation/Wiring.h"

#include "tourney/NotificationCommands.h"
#include "tourney/RegistrationCommands.h"
#include "tourney/SnGTourneyGameService.h"
#include "tourney/TourneyLoader.h"
#include "tourney/TourneyService.h"

namespace poker::tourney {

using foundation::TourneyEvent;

void wire(foundation::Wiring& to) {
    to.classes.singletons<SnGTourneyGameService, TourneyService>();
    to.classes.map<ITourneyLoader>().toSingleton<TourneyLoader>();

    RegisterSnGCommand::map(to.events);
    DeregisterSnGCommand::map(to.events);
    to.events.map(TourneyEvent::ON_KNOCKOUT_PLAYER).toCommand<AddKnockOutPlayerNotificationCommand>();
}

} // namespace poker::tourney
