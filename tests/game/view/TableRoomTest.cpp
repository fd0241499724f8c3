#include <gtest/gtest.h>

#include "game/view/GameObjectDescriptor.h"

namespace poker::game {
std::string_view layoutFile(std::string_view name);
namespace {

// The felt as it is on stages 683 and 832 units wide, and what of the stage is free round it.
constexpr double FELT_WIDTH = 477.2;
constexpr double FELT_HEIGHT = 211.2;
constexpr Rectangle FREE{-(683 - FELT_WIDTH) / 2, -(384 - FELT_HEIGHT) / 2 + 20, 683, 340};

constexpr double LABEL_WIDTH = 35; // of an amount
constexpr double LABEL_HEIGHT = 14;
constexpr double FULL_STACK_WIDTH = 32; // three columns of nine chips
constexpr double FULL_STACK_HEIGHT = 48;
constexpr double MARGIN = 3; // of a label round its digits

struct Thing {
    std::string name;
    Rectangle place;
    int seat; // whose it is; -1: everybody's
};
using Things = std::vector<Thing>;

Rectangle around(Point middle, double width, double height) {
    return {middle.x - width / 2, middle.y - height / 2, width, height};
}

// Whatever must be seen, and what lies above it and isn't the player's own.
void expectClear(const std::string& table, const Things& seen, const Things& above, double margin = 0.3) {
    for (const Thing& thing : seen) {
        for (const Thing& cover : above) {
            if (thing.name == cover.name || (thing.seat == cover.seat && thing.seat >= 0)) continue;
            const Rectangle hidden = thing.place.intersection(cover.place);
            EXPECT_FALSE(hidden.width > margin && hidden.height > margin)
                << table << ": " << cover.name << " hides " << hidden.width << " x " << hidden.height
                << " of " << thing.name;
        }
    }
}

TEST(TableRoom, EveryFaceOpenCardAndAmountCanBeSeen) {
    const Ref<GameObjectDescriptor> tables = make<GameObjectDescriptor>();
    tables->init(layoutFile("MetaTableConfig.json"), FELT_WIDTH, FELT_HEIGHT);
    const TableMeasures& all = tables->measures();
    ASSERT_EQ(tables->tables().size(), 9U);
    for (const Ref<MetaTable>& table : tables->tables()) {
        const std::string name(table->name);
        for (const int cardsAmount : {2, 4}) {
            Things players;
            Things openCards;
            Things amounts;
            Things chips;
            Things buttons;
            const auto addStack = [&](const std::string& what, Point place, int seat) {
                amounts.push_back({what, {place.x, place.y, LABEL_WIDTH, LABEL_HEIGHT}, seat});
                chips.push_back({what,
                                 {place.x + (LABEL_WIDTH - FULL_STACK_WIDTH) / 2, place.y - FULL_STACK_HEIGHT,
                                  FULL_STACK_WIDTH, FULL_STACK_HEIGHT},
                                 seat});
            };
            for (int seat = 0; seat < static_cast<int>(table->placesMeta.size()); ++seat) {
                const PlaceMeta& place = table->getPlaceMetaByIndex(seat);
                const std::string number = std::to_string(seat);
                const Rectangle box = around(place.position, table->avatarWidth, table->avatarHeight);
                players.push_back({"player " + number, box, seat});
                EXPECT_TRUE(FREE.contains({box.x, box.y}) && FREE.contains({box.right(), box.bottom()}))
                    << name << ": player " << seat << " leaves the stage";
                openCards.push_back(
                    {"cards " + number,
                     {box.right() - cardsAmount * all.handOpenCardWidth * 0.4,
                      box.bottom() - all.handOpenCardHeight - 12,
                      all.handOpenCardWidth * (1 + (cardsAmount - 1) / 2.0), all.handOpenCardHeight},
                     seat});
                buttons.push_back(
                    {"button " + number, around(place.dealer, all.dealerChipSize, all.dealerChipSize), seat});
                addStack("bet " + number, place.bet, seat);
            }
            for (std::size_t pot = 0; pot < std::min<std::size_t>(4, table->pots.size()); ++pot)
                addStack("pot " + std::to_string(pot), table->pots[pot], -1);
            Things board{{"board", around(all.flop, 5.4 * all.boardCardWidth, all.boardCardHeight), -1}};

            expectClear(name, players, players);
            expectClear(name, players, openCards);
            expectClear(name, openCards, openCards);
            expectClear(name, openCards, players);
            expectClear(name, amounts, chips, MARGIN);
            expectClear(name, board, buttons);
            for (const Things* above : {&amounts, &players, &openCards, &buttons, &board})
                expectClear(name, amounts, *above);
            for (const Things* above : {&players, &openCards})
                expectClear(name, board, *above);
            for (const Thing& amount : amounts) { // not even the player's own things hide his bet
                for (const Things* above : {&players, &openCards, &buttons})
                    expectClear(name, {{amount.name, amount.place, -1}}, *above);
            }
        }
    }
}

} // namespace
} // namespace poker::game
