#include "game/flow/TourneyLoading.h"

#include <cmath>

#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/time/TimeUtil.h"
#include "table/GameProviderService.h"
#include "table/TourneyTableModel.h"
#include "tourney/SnGTourneyGameService.h"

namespace poker::game {

void GetTourneyBlindsCommand::ask(int tableId) {
    tables->getTourneyBlinds(tableId, responder(), connection::PATIENT_TIME_OUT);
}
void GetTourneyBlindsCommand::fill(const table::TourneyBlindsContract* answer) {
    if (!answer || std::isnan(answer->minBlind)) return;
    const int blind = toInt32(answer->minBlind);
    if (blind <= 0) return logger->error("Invalid blind: {0}", answer->minBlind); // the old one holds
    game->tourney().setMinBlind(blind);
}

void GetTimeStartTourneyCommand::ask(int tableId) {
    tables->getTimeStartTourney(tableId, responder(), connection::PATIENT_TIME_OUT);
}
void GetTimeStartTourneyCommand::fill(const table::TourneyStartDateContract* answer) {
    if (!answer || answer->startDate.empty()) return;
    double date = foundation::TimeUtil::parseDateFromISO8601(answer->startDate);
    if (!(date > 0)) {
        constexpr double JUST_BEGUN = 5000;
        logger->error("Invalid time tourney. Use default server date");
        date = foundation::CurrentDateTimeUtil::getServerDateTime() - JUST_BEGUN;
    }
    game->tourney().setStartDateTime(date);
}

void DestroySngGameTableCommand::execute() {
    if (game->hasTable() && registration->isAt(game->table())) registration->destroyTourneyModel();
}

} // namespace poker::game
