/*
 * Pins down how a table search is put to the server: as a bit mask of its table, video and place
 * types, and as a fixed run of bytes that must survive a round trip. Cut or unknown data, an
 * unfitting place count and a blank guid must end in an exception.
 */
#include <gmock/gmock.h>

#include "kernel/Error.h"
#include "runtime/ObjectEncoding.h"
#include "table/TableCriteria.h"
#include "table/TableModel.h"

namespace poker::table {
namespace {

TEST(TableCriteria, TellsTheServerItsTypesInAMask) {
    // NORMAL is 1, FAST 2, video 4 and NINE 16, so a normal video table with nine places gives 1 +
    // 4 + 16 = 21. ANY sets the bits of its whole group, and TWO adds none.
    const struct {
        std::int32_t table, video, place, mask;
    } cases[] = {
        {TableType::ANY, VideoType::ANY, PlaceType::ANY, 31},
        {TableType::ANY, VideoType::NOT_VIDEO, PlaceType::ANY, 27},
        {TableType::NORMAL, VideoType::IS_VIDEO, PlaceType::NINE, 21},
        {TableType::FAST, VideoType::ANY, PlaceType::TWO, 6},
    };
    for (const auto& [table, video, place, mask] : cases)
        EXPECT_EQ((TableCriteria{.videoType = video, .tableType = table, .placeType = place}.getTableMask()),
                  mask);
}

TEST(TableCriteria, IsStoredInItsFixedForm) {
    const TableCriteria criteria{.amount = 4000,
                                 .pokerType = PokerType::HOLDEM,
                                 .gameType = GameType::REGULAR,
                                 .videoType = VideoType::NOT_VIDEO};
    const std::string name = "poker::table::TableCriteria";
    using namespace std::string_literals;
    // The s suffix keeps the zero bytes, at which a plain C string would end. The name has 27
    // letters, so its length byte is 27 << 1 | 1 = 55.
    const std::string bytes = "\x0A\x07"s + static_cast<char>(name.size() << 1 | 1) + name +
                              "\x40\xAF\x40\0\0\0\0\0\0\0"
                              "\0\x06HOLDEM\0\x07REGULAR"
                              "\0\0\0\0\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF"s;
    EXPECT_EQ(encodeObject(criteria), bytes);
    EXPECT_EQ(toJson(decodeObject<TableCriteria>(bytes)), toJson(criteria));

    for (std::size_t size = 0; size < bytes.size(); ++size)
        EXPECT_THROW(decodeObject<TableCriteria>(bytes.substr(0, size)), Error) << size;
    std::string unknown = bytes;
    // BRIDGE is as long as HOLDEM, so the stored length still fits and the unknown name alone
    // makes the decoding fail.
    unknown.replace(unknown.find("HOLDEM"), 6, "BRIDGE");
    EXPECT_THROW(decodeObject<TableCriteria>(unknown), Error);
}

TEST(TableCriteria, DescribesATableOrAUser) {
    const auto table = make<TableModel>();
    TableContract contract{.pokerType = "OMAHA", .gameType = "REGULAR", .fast = true, .placesCount = 9};
    table->init(contract);
    EXPECT_EQ(TableCriteria::withTable(*table).getTableMask(), 18);
    contract.placesCount = 6;
    table->init(contract);
    EXPECT_THROW(TableCriteria::withTable(*table), Error);
    EXPECT_EQ(TableCriteria::withGUID("u1").byGuid, "u1");
    EXPECT_THROW(TableCriteria::withGUID("   "), Error);
}

} // namespace
} // namespace poker::table
