#include "game/flow/GoToFriendTableCommand.h"

#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "player/user/UserFriendsModel.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "tourney/SnGTourneyGameService.h"

namespace poker::game {

void GoToFriendTableCommand::execute() {
    if (!person->isSittingOnTable()) throw Error(person->globalUserId() + " sits at no table");
    const Text& type = person->table()->gameType;
    if (type == table::GameType::REGULAR) return goToTable();
    if (type == table::GameType::SIT_N_GO) return goToTourney();
    throw Error("Invalid game type. For future: " + type);
}

void GoToFriendTableCommand::goToTable() {
    const auto wanted = table::TableCriteria::withGUID(person->globalUserId());
    const Ref<PokerGameModel> open = current->get();
    if (open && open->hasTable() && open->table().isTourney() && open->mePokerPlayerIsSitting()) {
        leaving->open({.tableCriteria = wanted, .userFriendModel = person});
    } else {
        bus->raise(table::EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withCriteria(wanted),
                   from.ref());
    }
}

void GoToFriendTableCommand::goToTourney() {
    const player::UserTableModel& table = *person->table();
    if (registration->isTourneyAvailable() && registration->registration()->isAt(table.tableId)) {
        registered->open();
    } else {
        info->open({.tableId = table.tableId, .tableName = table.tableName});
    }
}

} // namespace poker::game
