#include "table/TableModel.h"

#include <cmath>

#include "kernel/Error.h"
#include "table/TableKinds.h"
#include "table/records/BlindContracts.h"

namespace poker::table {

void TableModel::init(const TableContract& contract) {
    if (!PokerType::isValid(contract.pokerType)) throw Error("Invalid poker type: " + contract.pokerType);
    if (!GameType::isValid(contract.gameType)) throw Error("Invalid game type: " + contract.gameType);
    const TableContract before = std::exchange(contract_, contract);
    contract_.usersCount = before.usersCount;
    contract_.averageStack = before.averageStack;
    setUsersCount(contract.usersCount);
    setAverageStack(contract.averageStack);
}

Ref<TableModel> TableModel::clone() const {
    auto copy = make<TableModel>();
    copy->contract_ = contract_;
    return copy;
}

double TableModel::maxDeposit() const {
    return minBlind() * Deposit::MAX_RATIO;
}

void TableModel::setUsersCount(int count) {
    if (count == usersCount()) return;
    contract_.usersCount = count;
    raise(TableEventType::UPDATE_USERS_COUNT);
}

void TableModel::setAverageStack(double chips) {
    if (chips < 0) chips = 0;
    if (chips == averageStack()) return;
    contract_.averageStack = chips;
    raise(TableEventType::UPDATE_AVERAGE_STACK);
}

void TableModel::setFriendSitting(bool isSitting) {
    if (isSitting == isFriendSitting_) return;
    isFriendSitting_ = isSitting;
    raise(TableEventType::UPDATE_FRIENDS_AT_TABLE);
}

} // namespace poker::table
