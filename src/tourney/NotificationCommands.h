#pragma once

#include "connection/messaging/RequestCommand.h"
#include "table/records/TableContracts.h"
#include "table/records/TourneyContracts.h"
#include "tourney/TourneyEvent.h"

namespace poker::notifications {
class NotificationService;
}
namespace poker::player {
class UserService;
}
namespace poker::table {
class TableFactory;
class TableService;
} // namespace poker::table

// News of tourneys for the player's inbox.
namespace poker::tourney {

// One is about to start.
class PrepareOnTourneyNotificationCommand final
    : public connection::RequestCommand<table::TableContractWrapper> {
public:
    void execute() override { setLimit(3); }
    void executeInternal() override;

private:
    void onResult(const table::TableContractWrapper* answer) override;

    Inject<table::TableService> tables;
    Inject<table::TableFactory> factory;
    Inject<notifications::NotificationService> notifications;
    InjectValue<table::TourneyNotificationContract> news;
};

// The player has knocked somebody out.
class AddKnockOutPlayerNotificationCommand final : public Command {
public:
    void execute() override;

private:
    Inject<player::UserService> users;
    Inject<notifications::NotificationService> notifications;
    InjectData<TourneyEvent::ON_KNOCKOUT_PLAYER> knockout;
};

} // namespace poker::tourney
