#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"
#include "table/TableKinds.h"

namespace poker::table {

class TableModel;

// Which table a player wants: one of some kind, or the one where a user sits.
struct TableCriteria {
    double amount = NaN; // the chips that the player brings
    Text byGuid = "";    // the user
    Text pokerType = PokerType::ANY;
    Text gameType = GameType::ANY;
    std::int32_t videoType = VideoType::ANY;
    std::int32_t tableType = TableType::ANY;
    std::int32_t placeType = PlaceType::ANY;
    // The order is also that of the stored form.
    RECORD_FIELDS(TableCriteria, amount, byGuid, pokerType, gameType, videoType, tableType, placeType)

    // Throws an Error when the id is blank.
    static TableCriteria withGUID(const Text& guid);
    // Tables like this one.
    static TableCriteria withTable(const TableModel& table);

    // Whether such tables will do.
    bool isNormalType() const { return tableType != TableType::FAST; }
    bool isFastType() const { return tableType != TableType::NORMAL; }
    bool isVideo() const { return videoType != VideoType::NOT_VIDEO; }
    bool isNotVideo() const { return videoType != VideoType::IS_VIDEO; }
    bool is5sits() const { return placeType == PlaceType::FIVE || placeType == PlaceType::ANY; }
    bool is9sits() const { return placeType == PlaceType::NINE || placeType == PlaceType::ANY; }

    // 1 for normal speed, 2 fast, 4 video, 8 five seats, 16 nine seats.
    std::int32_t getTableMask() const;
    // Throws an Error that names a value which is no type's.
    void check() const;
};

} // namespace poker::table
