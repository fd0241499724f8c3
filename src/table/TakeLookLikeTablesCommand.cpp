#include "table/TakeLookLikeTablesCommand.h"

namespace poker::table {

void TakeLookLikeTablesCommand::execute() {
    wanted_ = event->data.get<LookLikeTables>();
    logger->debug("execute: criteria: {0}, minDeposit: {1}, maxDeposit: {2}", wanted_.criteria,
                  wanted_.minDeposit, wanted_.maxDeposit);
    setLimit(3);
}

void TakeLookLikeTablesCommand::executeInternal() {
    tables->takeLookLikeTables(wanted_.criteria, wanted_.gameTableId, wanted_.minDeposit, wanted_.maxDeposit,
                               responder(), 5);
}

void TakeLookLikeTablesCommand::onResult(const TablesContract* answer) {
    if (!answer || answer->tables.empty()) {
        logger->warn("invalid contract: {0}", answer ? Any(*answer) : Any());
        return dispatchFail();
    }
    logger->debug("complete: {0} tables are found", answer->tables.size());
    if (const auto listener = wanted_.listener.lock()) listener->onTablesComplete(answer->tables);
    dispatchComplete(true);
}

void TakeLookLikeTablesCommand::dispatchComplete(bool success, const Any& data) {
    const auto listener = wanted_.listener.lock();
    if (!success && listener) listener->onTablesError(make<Error>());
    RequestCommand::dispatchComplete(success, data);
}

} // namespace poker::table
