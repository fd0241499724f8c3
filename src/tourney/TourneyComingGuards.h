#pragma once

#include "mvc/ILogger.h"
#include "popup/Windows.h"

namespace poker::table {
class EnterGameEvent;
} // namespace poker::table

namespace poker::tourney {

class SnGTourneyGameService;

// Nobody sits down elsewhere in the last seconds before his tourney: he is told that it is coming.
class TakePlaceIsTourneyComingGuard : public Object {
public:
    bool approve() const;

private:
    Inject<ILogger> logger;
    Inject<SnGTourneyGameService> registration;
    Inject<popup::Window<popup::TourneyComingOpening>> notice;
};

// In those seconds he can't go to another table than the tourney's either.
class TourneyIsComingGuard final : public TakePlaceIsTourneyComingGuard {
public:
    bool approve() const;

private:
    Inject<table::EnterGameEvent> event;
};

} // namespace poker::tourney
