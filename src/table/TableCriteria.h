#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"
#include "table/TableKinds.h"

namespace poker::table {

// Which table a player wants.
struct TableCriteria {
    double amount = NaN; // the chips that the player brings
    Text byGuid = "";    // the table where this user sits
    Text pokerType = PokerType::ANY;
    Text gameType = GameType::ANY;
    std::int32_t videoType = VideoType::ANY;
    std::int32_t tableType = TableType::ANY;
    std::int32_t placeType = PlaceType::ANY;
    // The order is also that of the stored form.
    RECORD_FIELDS(TableCriteria, amount, byGuid, pokerType, gameType, videoType, tableType, placeType)

    // 1 for normal speed, 2 fast, 4 video, 8 five seats, 16 nine seats.
    std::int32_t getTableMask() const;
    // Throws an Error that names a value which is no type's.
    void check() const;
};

} // namespace poker::table
