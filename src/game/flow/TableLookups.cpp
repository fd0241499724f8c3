#include "game/flow/TableLookups.h"

#include "foundation/locale/ILocaleUtil.h"
#include "foundation/text/StringUtil.h"
#include "player/currencies/Currency.h"
#include "player/user/UserApplicationModel.h"
#include "table/EnterGameTablePayload.h"
#include "table/TableFactory.h"
#include "table/TableService.h"
#include "table/TourneyKinds.h"

namespace poker::game {

using foundation::StringUtil;

void TableLookupCommand::open(PokerGameModel& game, const table::TableContract& contract) const {
    game.initGame(factory->getTableByContract(contract));
}

void TakeTableCommand::executeInternal() {
    constexpr double TIME_OUT = 10;
    isMissing_ = false;
    if (wanted->criteria()) {
        table::TableCriteria criteria = *wanted->criteria();
        if (wanted->fastSitDown()) {
            const double chips = user->getCurrencyAmountById(player::CurrencyType::CHIPS);
            if (criteria.amount > chips) criteria.amount = chips;
            tables->takeActiveTablePlayer(criteria, responder(), TIME_OUT);
        } else if (StringUtil::isTextValid(criteria.byGuid)) {
            tables->getTableByGUID(criteria.byGuid, responder(), TIME_OUT);
        } else {
            tables->getTableByCriteria(criteria, responder(), TIME_OUT);
        }
    } else if (wanted->tableId() != 0) {
        tables->getTableById(wanted->tableId(), responder(), TIME_OUT);
    } else if (wanted->tableModel()) {
        game->initGame(wanted->tableModel()->clone());
        dispatchComplete(true);
    } else {
        logger->fatal("Nothing says which table is wanted");
        dispatchComplete(false, failure());
    }
}

void TakeTableCommand::onResult(const table::TableContractWrapper* answer) {
    isMissing_ = !answer || !answer->table;
    if (isMissing_) {
        logger->error("There is no such table");
        return dispatchFail(failure());
    }
    open(*game, *answer->table);
    logger->debug("complete: {0}", answer->table->id);
    dispatchComplete(true);
}

Any TakeTableCommand::failure() const {
    return make<EnterGameError>(
        locale->getPhrase(isMissing_ ? "Errors.tableNotFound" : "Errors.tableLoadError"));
}

void TakeCurrentTableCommand::executeInternal() {
    logger->debug("execute");
    tables->getTableByGUID(user->globalUserId(), responder(), connection::PATIENT_TIME_OUT);
}

void TakeCurrentTableCommand::onResult(const table::TableContractWrapper* answer) {
    if (answer && answer->table) open(*game, *answer->table);
    logger->debug("complete, at a table: {0}", game->hasTable());
    dispatchComplete(true);
}

void RestoreCurrentTableCommand::executeInternal() {
    tables->getTableById(tableId, responder(), connection::PATIENT_TIME_OUT);
}

void RestoreCurrentTableCommand::onResult(const table::TableContractWrapper* answer) {
    if (!answer || !answer->table) {
        logger->error("There is no table {0} any more", tableId.get());
        return dispatchFail();
    }
    const table::TableContract& contract = *answer->table;
    if (table::GameType::isTourneyTypeValue(contract.gameType) &&
        contract.tourneyStatus != table::TourneyStatus::TOURNEY_STARTED) {
        logger->warn("The tourney is not played: {0}", contract.tourneyStatus);
        return dispatchComplete(false);
    }
    open(*game, contract);
    dispatchComplete(true);
}

void GetMyCurrentTableCommand::execute() {
    if (!StringUtil::isTextValid(guid)) throw Error("Invalid guid: " + guid.get());
    setLimit(connection::PATIENT_TRIES);
}

void GetMyCurrentTableCommand::executeInternal() {
    tables->getTableByGUID(guid, responder(), connection::PATIENT_TIME_OUT);
}

void GetMyCurrentTableCommand::onResult(const table::TableContractWrapper* answer) {
    if (!answer) return dispatchFail();
    dispatchComplete(true, answer->table ? Any(*answer->table) : Any());
}

void GetTableByIdCommand::executeInternal() {
    tables->getTableById(tableId, responder(), 5);
}

void GetTableByIdCommand::onResult(const table::TableContractWrapper* answer) {
    if (!answer || !answer->table) return dispatchFail();
    load->resolve(factory->getTableByContract(*answer->table));
    dispatchComplete(true);
}

void GetTableByIdCommand::dispatchComplete(bool success, const Any& data) {
    if (!success) load->reject(make<Error>("Fail to get table model"));
    TableLookupCommand::dispatchComplete(success, data);
}

} // namespace poker::game
