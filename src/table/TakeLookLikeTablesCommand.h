#pragma once

#include "connection/messaging/RequestCommand.h"
#include "table/GameEvent.h"
#include "table/GetTablesListener.h"
#include "table/TableService.h"

namespace poker::table {

// What GameEvent::TAKE_LOOK_LIKE_TABLES carries.
struct LookLikeTables {
    TableCriteria criteria;
    int gameTableId = 0; // the open one
    double minDeposit = NaN;
    double maxDeposit = NaN;
    Weak<GetTablesListener> listener;
};

// Finds tables to go on to from the open one.
class TakeLookLikeTablesCommand final : public connection::RequestCommand<TablesContract> {
public:
    void execute() override;
    void executeInternal() override;
    void dispatchComplete(bool success, const Any& data = {}) override;

private:
    void onResult(const TablesContract* answer) override;

    InjectData<GameEvent::TAKE_LOOK_LIKE_TABLES> wanted;
    Inject<TableService> tables;
};

} // namespace poker::table
