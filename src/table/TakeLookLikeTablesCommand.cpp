#include "table/TakeLookLikeTablesCommand.h"

namespace poker::table {

void TakeLookLikeTablesCommand::execute() {
    logger->debug("execute: criteria: {0}, minDeposit: {1}, maxDeposit: {2}", wanted->criteria,
                  wanted->minDeposit, wanted->maxDeposit);
    setLimit(3);
}

void TakeLookLikeTablesCommand::executeInternal() {
    tables->takeLookLikeTables(wanted->criteria, wanted->gameTableId, wanted->minDeposit, wanted->maxDeposit,
                               responder(), 5);
}

void TakeLookLikeTablesCommand::onResult(const TablesContract* answer) {
    if (!answer || answer->tables.empty()) {
        logger->warn("invalid contract: {0}", answer ? Any(*answer) : Any());
        return dispatchFail();
    }
    logger->debug("complete: {0} tables are found", answer->tables.size());
    if (const auto listener = wanted->listener.lock()) listener->onTablesComplete(answer->tables);
    dispatchComplete(true);
}

void TakeLookLikeTablesCommand::dispatchComplete(bool success, const Any& data) {
    const auto listener = wanted->listener.lock();
    if (!success && listener) listener->onTablesError(make<Error>());
    RequestCommand::dispatchComplete(success, data);
}

} // namespace poker::table
