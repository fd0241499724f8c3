#pragma once

#include "foundation/utils/VectorUtil.h"
#include "kernel/Number.h"

namespace poker::table {

// Tables of similar stakes make a room. The limits are those of the server's blinds, and unset until these
// have been loaded (GameInfoService).
class RoomType {
public:
    static RoomType ALL; // for searches: not one of all(), and without limits
    static RoomType SMALL;
    static RoomType MIDDLE;
    static RoomType BIG;
    static RoomType HIGH;

    const char* const value;
    const int id;
    double minBet = NaN; // the smallest small blind
    double minDeposit = NaN;
    double maxDeposit = NaN;

    // From the lowest stakes to the highest.
    static const std::vector<RoomType*>& all();

    static bool isValid(const Text& value) { return value == ALL.value || getTypeByValue(value); }
    // These answer null for what is no room's.
    static RoomType* getTypeByValue(const Text& value);
    static RoomType* getTypeById(int id);
    // The room where tables of this small blind are.
    static RoomType* getTypeByMinBet(double blind);
    // The room beside that one, or itself at the end. The blind must belong to a room.
    static RoomType& getPrevTypeByMinBet(double blind) {
        return **foundation::VectorUtil::getPrevByValue(getTypeByMinBet(blind), all(), true);
    }
    static RoomType& getNextTypeByMinBet(double blind) {
        return **foundation::VectorUtil::getNextByValue(getTypeByMinBet(blind), all(), true);
    }

    RoomType(const RoomType&) = delete;

private:
    constexpr RoomType(const char* name, int number) : value(name), id(number) {}
};

} // namespace poker::table
