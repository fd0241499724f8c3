#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::table {

// A table as the server describes it in lists, answers and updates.
struct TableContract {
    int id = 0;
    int minBlind = 0;
    int minDeposit = 0; // of a tourney: its buy-in
    Text pokerType;
    Text gameType;
    bool fast = false;
    bool video = false;
    int usersCount = 0;  // of a tourney: who is registered
    int placesCount = 0; // of a tourney: of all its tables
    Text name;
    double averageStack = NaN;
    // Tourneys only.
    Text tourneyStatus;
    Text sngType;
    int timeLimit = 0;          // minutes; 0: none
    Text prizes;                // percents of the buy-in by place, with commas
    int tourneyTablePlaces = 0; // of each table, when there are several
    int mainTable = 0;          // where players register, if this is a further table
    RECORD_FIELDS(TableContract, id, minBlind, minDeposit, pokerType, gameType, fast, video, usersCount,
                  placesCount, name, averageStack, tourneyStatus, sngType, timeLimit, prizes,
                  tourneyTablePlaces, mainTable)
};

struct TablesContract {
    List<TableContract> tables;
    RECORD_FIELDS(TablesContract, tables)
};

struct TableContractWrapper {
    Maybe<TableContract> table;
    RECORD_FIELDS(TableContractWrapper, table)
};

} // namespace poker::table
