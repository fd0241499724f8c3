#include <gtest/gtest.h>

#include "game/view/GameObjectDescriptor.h"
#include "support/Flavour.h"

namespace poker::game {
std::string_view layoutFile(std::string_view name);
namespace {

struct Layout {
    explicit Layout(double width = 416, double height = 195) {
        descriptor->init(layoutFile("MetaTableConfig.json"), width, height);
    }
    Ref<GameObjectDescriptor> descriptor = make<GameObjectDescriptor>();
};

TEST(TableLayout, EveryKindOfTableHasItsOwn) {
    const Layout layout;
    struct Case {
        int seats;
        bool isVideo;
        bool isVip;
        const char* name;
    };
    for (const Case& table : {Case{2, false, false, "usual_2"},
                              {5, false, true, "usual_5"},
                              {9, false, false, "usual_9"},
                              {2, true, false, "video_2"},
                              {5, true, true, "vip_video_5"},
                              {9, true, false, "video_9"},
                              {9, true, true, "vip_video_9"}}) {
        const Ref<MetaTable> found =
            layout.descriptor->determinePreferredMetaTable(table.seats, table.isVideo, table.isVip);
        ASSERT_TRUE(found) << table.name;
        EXPECT_EQ(found->name, table.name);
        EXPECT_EQ(found->placesMeta.size(), static_cast<std::size_t>(table.seats));
        EXPECT_GE(found->pots.size(), found->placesMeta.size()); // a pot for each who is all in
    }
    EXPECT_FALSE(layout.descriptor->determinePreferredMetaTable(3, false, false));
}

TEST(TableLayout, PointsFollowTheFelt) {
    const Layout layout; // half as large as the file's units
    const Ref<MetaTable> table = layout.descriptor->determinePreferredMetaTable(2, false, false);
    EXPECT_EQ(table->getPlaceMetaByIndex(0).position, (Point{368, 177.8}));
    EXPECT_EQ(table->pots.at(1), (Point{216.5, 52.5}));
    EXPECT_DOUBLE_EQ(table->avatarHeight, 74);
    EXPECT_DOUBLE_EQ(table->avatarWidth, 53);
    EXPECT_THROW(table->getPlaceMetaByIndex(2), Error);

    const TableMeasures& all = table->measures;
    EXPECT_DOUBLE_EQ(all.chipSize, 1.2 * all.betContainerHeight);
    EXPECT_DOUBLE_EQ(all.boardCardHeight, 1.489 * all.boardCardWidth);

    MetaTable wide("wide", {{"", 100, 100, 106, 148}}, {{}}, {{}}, {{}}, {{}}, {{}}, {});
    wide.normalize(2, 4);
    EXPECT_EQ(wide.getPlaceMetaByIndex(0).position, (Point{50, 25}));
    EXPECT_DOUBLE_EQ(wide.avatarWidth, 26.5); // as high as the felt says, and never out of shape
    EXPECT_DOUBLE_EQ(wide.avatarHeight, 37);
}

TEST(TableLayout, AFaultyFileSaysWhatItLacks) {
    const auto messageOf = [](const std::function<void()>& action) -> std::string {
        try {
            action();
        } catch (const Error& error) {
            return error.what();
        }
        return "nothing thrown";
    };
    const Ref<GameObjectDescriptor> descriptor = make<GameObjectDescriptor>();
    EXPECT_EQ(messageOf([&] { descriptor->init("{\"tables\": [], \"desc\": []}", 1, 1); }),
              "Description name not found: board");
    EXPECT_EQ(
        messageOf([] { MetaTable("usual_2", {{}, {}}, {{}, {}}, {{}, {}}, {{}}, {{}, {}}, {{}, {}}, {}); }),
        "The table usual_2 lacks a point for the seat 1");
}

} // namespace
} // namespace poker::game
