#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::player {

// Where a friend sits.
struct UserTableModel {
    Text globalUserId;
    Text gameType;   // "REGULAR" or "SIT_N_GO"
    int tableId = 0; // 0: nowhere
    Text tableName;
    int minBlind = 0;
    bool isVideo = false;
    Text sngType;
    double minDeposit = NaN;
    RECORD_FIELDS(UserTableModel, globalUserId, gameType, tableId, tableName, minBlind, isVideo, sngType,
                  minDeposit)
};
// The answer of "getTablesByListGUID".
struct UsersListTableWrapperContract {
    List<UserTableModel> friendsTables;
    RECORD_FIELDS(UsersListTableWrapperContract, friendsTables)
};

} // namespace poker::player
