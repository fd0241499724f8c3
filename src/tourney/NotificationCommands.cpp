#include "tourney/NotificationCommands.h"

#include "notifications/NotificationService.h"
#include "player/user/UserService.h"
#include "table/TableFactory.h"
#include "table/TableService.h"
#include "tourney/TourneyNotifications.h"

namespace poker::tourney {

void PrepareOnTourneyNotificationCommand::executeInternal() {
    tables->getTableById(toInt32(news->tableId), responder(), 3);
}

void PrepareOnTourneyNotificationCommand::onResult(const table::TableContractWrapper* answer) {
    const auto tourney = answer && answer->table
                             ? factory->getTableByContract(*answer->table).as<table::TourneyTableModel>()
                             : Ref<table::TourneyTableModel>();
    if (!tourney) {
        logger->error("There is no tourney {0}", news->tableId);
        return dispatchFail();
    }
    dispatchComplete(true);
    // The server has told it twice, while the tourney was being loaded.
    if (notifications->getNotification<NotificationOnGameTourney>(tourney->id())) return;
    notifications->addNotification<NotificationOnGameTourney>(tourney);
}

void AddKnockOutPlayerNotificationCommand::execute() {
    notifications->addNotification<NotificationKnockOutPlayer>(
        users->getOrCreateUserBaseModel(knockout->guidLoser), knockout->knockoutBonus);
}

} // namespace poker::tourney
