#pragma once

#include "connection/messaging/RequestCommand.h"
#include "kernel/Promise.h"
#include "table/TableService.h"

namespace poker::table {

// Asks for the tables of a room, up to three times.
class GetRoomTablesCommand final : public connection::RequestCommand<TablesContract> {
public:
    using Ask = std::function<void(TableService& service, const connection::Responder<TablesContract>&)>;

    // endsWhenEmpty: an answer without a list is final.
    GetRoomTablesCommand(Ref<Deferred<List<TableContract>>> load, Ask ask, bool endsWhenEmpty)
        : load_(std::move(load)), ask_(std::move(ask)), endsWhenEmpty_(endsWhenEmpty) {}

    void execute() override { setLimit(3); }
    void executeInternal() override { ask_(*tables, responder()); }
    void dispatchComplete(bool success, const Any& data = {}) override;

private:
    void onResult(const TablesContract* answer) override;

    Inject<TableService> tables;
    Ref<Deferred<List<TableContract>>> load_;
    Ask ask_;
    bool endsWhenEmpty_;
};

} // namespace poker::table
