#pragma once

#include "connection/messaging/RequestCommand.h"
#include "mvc/DirectCommandMap.h"
#include "table/ITourneyLoader.h"
#include "table/records/TableContracts.h"

namespace poker::table {
class GameProviderService;
class TableFactory;
} // namespace poker::table

namespace poker::tourney {

// Asks three times for what the load waits for.
template <class T, class Result>
class TourneyLoadCommand : public connection::RequestCommand<T> {
public:
    void execute() override { this->setLimit(3); }
    void dispatchComplete(bool success, const Any& data = {}) override {
        if (!success) load->reject(make<Error>("Tourney " + std::to_string(tableId) + " can't be loaded"));
        connection::RequestCommand<T>::dispatchComplete(success, data);
    }

protected:
    Inject<table::GameProviderService> tables;
    InjectValue<int> tableId;
    Inject<Deferred<Result>> load;
};

class GetTourneyPlayersCommand final
    : public TourneyLoadCommand<table::PlayersTourneyContract, table::TourneyPlayers> {
public:
    void executeInternal() override;

private:
    void onResult(const table::PlayersTourneyContract* answer) override;
};

class GetTourneyTablesCommand final : public TourneyLoadCommand<table::TablesContract, table::TourneyTables> {
public:
    void executeInternal() override;

private:
    void onResult(const table::TablesContract* answer) override;

    Inject<table::TableFactory> factory;
};

class TourneyLoader final : public Object, public table::ITourneyLoader {
public:
    void loadPlayers(int tableId, const Ref<Deferred<table::TourneyPlayers>>& load) override {
        commands->run<GetTourneyPlayersCommand>(load, tableId);
    }
    void loadTables(int tableId, const Ref<Deferred<table::TourneyTables>>& load) override {
        commands->run<GetTourneyTablesCommand>(load, tableId);
    }

private:
    Inject<DirectCommandMap> commands;
};

} // namespace poker::tourney
