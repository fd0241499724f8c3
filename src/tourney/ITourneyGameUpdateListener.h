#pragma once

#include "table/records/TourneyContracts.h"

namespace poker::tourney {

// What the open table hears of its tourney. A record is none when the push was empty.
class ITourneyGameUpdateListener {
public:
    virtual ~ITourneyGameUpdateListener() = default;
    virtual void onChangeTourneyPlayersCount(const table::TourneyPlayersCountContract* contract) = 0;
    virtual void onPlayerFinishedTourney(const table::FinishTourneyContract* contract) = 0;
    virtual void onKnockoutUser(const table::KnockoutUserContract* contract) = 0;
    virtual void onTourneyStatusHandler(const table::TourneyStatusContract* contract) = 0;
    virtual void onKnockoutUserByUs(const table::KnockoutUserContract* contract) = 0;
};

} // namespace poker::tourney
