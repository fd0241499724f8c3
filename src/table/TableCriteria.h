#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::table {

// The values by which the server knows what kind a table is.
struct PokerType {
    static constexpr const char* ANY = "ANY";
    static constexpr const char* HOLDEM = "HOLDEM";
    static constexpr const char* OMAHA = "OMAHA";
};
struct GameType {
    static constexpr const char* ANY = "ANY";
    static constexpr const char* REGULAR = "REGULAR";
    static constexpr const char* SIT_N_GO = "SIT_N_GO";
    static constexpr const char* SHOOTOUT = "SHOOTOUT";
};
struct VideoType {
    enum : std::int32_t { ANY = -1, NOT_VIDEO = 0, IS_VIDEO = 1 };
};
struct TableType {
    enum : std::int32_t { ANY = -1, NORMAL = 0, FAST = 1 };
};
struct PlaceType {
    enum : std::int32_t { ANY = -1, TWO = 2, FIVE = 5, NINE = 9 };
};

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
