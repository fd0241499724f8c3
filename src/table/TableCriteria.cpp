#include "table/TableCriteria.h"

#include "foundation/text/StringUtil.h"
#include "table/TableModel.h"

namespace poker::table {

namespace {

template <class Value>
void checkType(const char* name, const Value& value, bool isValid) {
    if (!isValid) throw Error(std::string(name) + " can't be " + Any(value).text());
}

} // namespace

TableCriteria TableCriteria::withGUID(const Text& guid) {
    if (!foundation::StringUtil::isTextValid(guid)) throw ArgumentError("guid is not valid");
    return {.byGuid = guid};
}

TableCriteria TableCriteria::withTable(const TableModel& table) {
    const TableCriteria criteria{.pokerType = table.pokerType(),
                                 .gameType = table.gameType(),
                                 .videoType = VideoType::getTypeByBool(table.video()),
                                 .tableType = TableType::getTypeByBool(table.fast()),
                                 .placeType = table.tablePlacesCount()};
    criteria.check();
    return criteria;
}

std::int32_t TableCriteria::getTableMask() const {
    return (isNormalType() ? 1 : 0) + (isFastType() ? 2 : 0) + (isVideo() ? 4 : 0) + (is5sits() ? 8 : 0) +
           (is9sits() ? 16 : 0);
}

void TableCriteria::check() const {
    checkType("pokerType", pokerType, pokerType == PokerType::ANY || PokerType::isValid(pokerType));
    checkType("gameType", gameType, gameType == GameType::ANY || GameType::isValid(gameType));
    checkType("videoType", videoType, VideoType::isValid(videoType));
    checkType("tableType", tableType, TableType::isValid(tableType));
    checkType("placeType", placeType, PlaceType::isValid(placeType));
}

} // namespace poker::table
