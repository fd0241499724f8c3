#pragma once

#include "connection/messaging/RequestCommand.h"
#include "game/PokerGameModel.h"

// Each asks the server for one table.
namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::player {
class UserApplicationModel;
}
namespace poker::table {
class EnterGameTablePayload;
class TableFactory;
class TableService;
} // namespace poker::table

namespace poker::game {

// Why a player can't come to a table; the message is for him.
class EnterGameError final : public ErrorKind<EnterGameError> {
public:
    using ErrorKind::ErrorKind;
};

class TableLookupCommand : public connection::RequestCommand<table::TableContractWrapper> {
protected:
    // The model takes the table. Throws an Error when no such table can be shown.
    void open(PokerGameModel& game, const table::TableContract& contract) const;

    Inject<table::TableService> tables;
    Inject<table::TableFactory> factory;
};

// The one that somebody wants to enter. It fails with an EnterGameError.
class TakeTableCommand final : public TableLookupCommand {
public:
    void execute() override { setLimit(3); }
    void executeInternal() override;

private:
    void onResult(const table::TableContractWrapper* answer) override;
    Any failure() const override;

    Inject<table::EnterGameTablePayload> wanted;
    Inject<PokerGameModel> game;
    Inject<player::UserApplicationModel> user;
    Inject<foundation::ILocaleUtil> locale;
    bool isMissing_ = false;
};

// The one where the server has the player. The model stays without a table when he sits at none.
class TakeCurrentTableCommand final : public TableLookupCommand {
public:
    void execute() override { setLimit(connection::PATIENT_TRIES); }
    void executeInternal() override;

private:
    void onResult(const table::TableContractWrapper* answer) override;

    Inject<PokerGameModel> game;
    Inject<player::UserApplicationModel> user;
};

// The open one once more, by the payload "tableId".
class RestoreCurrentTableCommand final : public TableLookupCommand {
public:
    void execute() override { setLimit(connection::PATIENT_TRIES); }
    void executeInternal() override;

private:
    void onResult(const table::TableContractWrapper* answer) override;

    Inject<PokerGameModel> game;
    InjectValue<int> tableId{"tableId"};
};

// Ends with the TableContract of where the user sits whose id is the payload "guid"; with none when he sits
// nowhere.
class GetMyCurrentTableCommand final : public TableLookupCommand {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const table::TableContractWrapper* answer) override;

    InjectValue<Text> guid{"guid"};
};

// The model of any table, for the payload Deferred<Ref<TableModel>>.
class GetTableByIdCommand final : public TableLookupCommand {
public:
    using Load = Deferred<Ref<table::TableModel>>;

    void execute() override { setLimit(3); }
    void executeInternal() override;
    void dispatchComplete(bool success, const Any& data = {}) override;

private:
    void onResult(const table::TableContractWrapper* answer) override;

    InjectValue<int> tableId;
    Inject<Load> load;
};

} // namespace poker::game
