#include "table/TableCriteria.h"

#include <algorithm>

#include "kernel/Error.h"

namespace poker::table {

namespace {

template <class Value>
void checkType(const char* name, const Value& value, std::initializer_list<Value> values) {
    if (std::find(values.begin(), values.end(), value) == values.end())
        throw Error(std::string(name) + " can't be " + Any(value).text());
}

} // namespace

std::int32_t TableCriteria::getTableMask() const {
    const auto bit = [](std::int32_t mask, std::int32_t value, std::int32_t type) {
        return value == type || value == -1 ? mask : 0;
    };
    return bit(1, tableType, TableType::NORMAL) + bit(2, tableType, TableType::FAST) +
           bit(4, videoType, VideoType::IS_VIDEO) + bit(8, placeType, PlaceType::FIVE) +
           bit(16, placeType, PlaceType::NINE);
}

void TableCriteria::check() const {
    checkType<Text>("pokerType", pokerType, {PokerType::ANY, PokerType::HOLDEM, PokerType::OMAHA});
    checkType<Text>("gameType", gameType,
                    {GameType::ANY, GameType::REGULAR, GameType::SIT_N_GO, GameType::SHOOTOUT});
    checkType<std::int32_t>("videoType", videoType,
                            {VideoType::ANY, VideoType::NOT_VIDEO, VideoType::IS_VIDEO});
    checkType<std::int32_t>("tableType", tableType, {TableType::ANY, TableType::NORMAL, TableType::FAST});
    checkType<std::int32_t>("placeType", placeType,
                            {PlaceType::ANY, PlaceType::TWO, PlaceType::FIVE, PlaceType::NINE});
}

} // namespace poker::table
