#pragma once

#include <cstdint>

#include "kernel/Error.h"
#include "kernel/Text.h"

// What kinds of tables there are, in the values that the server knows them by. ANY is for searches: no table
// has a poker or game type ANY.
namespace poker::table {

struct PokerType {
    static constexpr const char* ANY = "ANY";
    static constexpr const char* HOLDEM = "HOLDEM";
    static constexpr const char* OMAHA = "OMAHA";

    static bool isValid(const Text& value) { return value == HOLDEM || value == OMAHA; }
};

struct GameType {
    static constexpr const char* ANY = "ANY";
    static constexpr const char* REGULAR = "REGULAR";
    static constexpr const char* SIT_N_GO = "SIT_N_GO";
    static constexpr const char* SHOOTOUT = "SHOOTOUT";

    static bool isValid(const Text& value) {
        return value == REGULAR || value == SIT_N_GO || value == SHOOTOUT;
    }
    static bool isRegularTypeValue(const Text& value) { return value == REGULAR; }
    // Also what is unknown here: tourneys may get new types.
    static bool isTourneyTypeValue(const Text& value) { return !isRegularTypeValue(value); }
};

struct VideoType {
    enum : std::int32_t { ANY = -1, NOT_VIDEO = 0, IS_VIDEO = 1 };

    static std::int32_t getTypeByBool(bool isVideo) { return isVideo ? IS_VIDEO : NOT_VIDEO; }
    static bool isValid(std::int32_t value) { return value >= ANY && value <= IS_VIDEO; }
};

struct TableType {
    enum : std::int32_t { ANY = -1, NORMAL = 0, FAST = 1 };

    static std::int32_t getTypeByBool(bool isFast) { return isFast ? FAST : NORMAL; }
    static std::int32_t getTypeByValues(bool isNormal, bool isFast) {
        if (!isNormal && !isFast) throw ArgumentError("isNormal or isFast must be one false");
        return isNormal && isFast ? ANY : getTypeByBool(isFast);
    }
    static bool isValid(std::int32_t value) { return value >= ANY && value <= FAST; }
};

// How many may sit at one table.
struct PlaceType {
    enum : std::int32_t { ANY = -1, TWO = 2, FIVE = 5, NINE = 9 };

    static std::int32_t getTypeByValues(bool is5sits, bool is9sits) {
        if (!is5sits && !is9sits) throw ArgumentError("is5sits or is9sits must be one false");
        return is5sits && is9sits ? ANY : is5sits ? FIVE : NINE;
    }
    static bool isValid(std::int32_t value) {
        return value == ANY || value == TWO || value == FIVE || value == NINE;
    }
};

} // namespace poker::table
