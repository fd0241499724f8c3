#include "tourney/TourneyComingGuards.h"

#include "foundation/time/TimeUtil.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "table/TourneyKinds.h"
#include "tourney/SnGTourneyGameService.h"

namespace poker::tourney {

bool TakePlaceIsTourneyComingGuard::approve() const {
    const bool isWaiting = registration->isTourneyAvailable() &&
                           registration->tourneyStatus() == table::TourneyStatus::REGISTRATION_FINISH;
    if (!isWaiting) return true;
    const double seconds =
        foundation::TimeUtil::getSecondsFromMilliseconds(registration->timeToStartTourney());
    if (seconds > SnGTourneyGameService::TOURNEY_GAME_IS_COMING_SECONDS) return true;
    logger->warn("time to start tourney seconds: {0}", seconds);
    notice->open();
    return false;
}

bool TourneyIsComingGuard::approve() const {
    return event->tablePayload()->takeSngTablePlace() || TakePlaceIsTourneyComingGuard::approve();
}

} // namespace poker::tourney
