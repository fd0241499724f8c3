#include "tourney/TourneyLoader.h"

#include "table/GameProviderService.h"
#include "table/TableFactory.h"

namespace poker::tourney {

constexpr double TIME_OUT = 5;

void GetTourneyPlayersCommand::executeInternal() {
    tables->getSnGTourneyPlayers(tableId, responder(), TIME_OUT);
}

void GetTourneyPlayersCommand::onResult(const table::PlayersTourneyContract* answer) {
    if (!answer || answer->players.isNone()) return dispatchFail();
    load->resolve(answer->players);
    dispatchComplete(true);
}

void GetTourneyTablesCommand::executeInternal() {
    tables->getSnGTourneyTables(tableId, responder(), TIME_OUT);
}

void GetTourneyTablesCommand::onResult(const table::TablesContract* answer) {
    if (!answer || answer->tables.isNone()) return dispatchFail();
    load->resolve(factory->getTablesByContract(answer->tables));
    dispatchComplete(true);
}

} // namespace poker::tourney
