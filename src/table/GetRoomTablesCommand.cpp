#include "table/GetRoomTablesCommand.h"

namespace poker::table {

void GetRoomTablesCommand::onResult(const TablesContract* answer) {
    if (answer && !answer->tables.isNone()) {
        logger->debug("complete: {0} tables are found", answer->tables.size());
        load_->resolve(answer->tables);
        return dispatchComplete(true);
    }
    logger->warn("invalid contract: {0}", answer ? Any(*answer) : Any());
    if (endsWhenEmpty_) return dispatchComplete(false);
    dispatchFail();
}

void GetRoomTablesCommand::dispatchComplete(bool success, const Any& data) {
    if (!success) load_->reject(make<Error>("Get tables error"));
    RequestCommand::dispatchComplete(success, data);
}

} // namespace poker::table
