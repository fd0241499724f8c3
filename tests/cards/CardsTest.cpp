#include <gmock/gmock.h>

#include "cards/BoardCardsModel.h"
#include "cards/CardModel.h"
#include "cards/CardsFactory.h"
#include "kernel/Error.h"

namespace poker::cards {
namespace {

using testing::ElementsAre;

TEST(CardModel, ReadsAValue) {
    struct Case {
        int value, suit, quality;
        unsigned color;
        const char* text;
    };
    for (const auto& [value, suit, quality, color, text] :
         {Case{-1, 0, -1, 0, "-1"}, Case{8, 0, 8, 0, "10♣"}, Case{12, 0, 12, 0, "A♣"},
          Case{13, 1, 0, 0xFF0000, "2♦"}, Case{38, 2, 12, 0xFF0000, "A♥"}, Case{39, 3, 0, 0, "2♠"}}) {
        const CardModel card(value);
        EXPECT_EQ(card.suit, suit);
        EXPECT_EQ(card.quality, quality);
        EXPECT_EQ(card.color(), color);
        EXPECT_EQ(card.toString(), text);
    }
}

TEST(CardsFactory, FillsHiddenCardsUp) {
    const auto cards = [](Text values, std::uint32_t count) {
        return CardsFactory::createPlayerCardsFromContract({values, count});
    };
    EXPECT_THAT(cards("7,33", 2), ElementsAre(7, 33));
    EXPECT_THAT(cards("7,33", 4), ElementsAre(7, 33, -1, -1));
    EXPECT_THAT(cards("7, 33,40", 2), ElementsAre(7, 33));
    EXPECT_THAT(cards(nullptr, 2), ElementsAre(-1, -1));
    EXPECT_THAT(cards(" ", 2), ElementsAre(-1, -1));
    EXPECT_THAT(cards("7,x,,99999999999,8", 5), ElementsAre(7, -1, -1, -1, 8));
    EXPECT_EQ(cards("7", 4294967295).size(), 52);

    EXPECT_THAT(CardsFactory::createCombinationCardsFromString("12,25"), ElementsAre(12, 25));
    EXPECT_THAT(CardsFactory::createCombinationCardsFromString(""), ElementsAre(-1, -1, -1, -1, -1));
}

TEST(BoardCardsModel, OnlyGrows) {
    BoardCardsModel board;
    board.updateCards("5,18,31");
    board.updateCards("1,2,3,44");
    EXPECT_THAT(board.cards(), ElementsAre(5, 18, 31, 44));
    EXPECT_FALSE(board.updateCardsRequired("5,18"));
    EXPECT_TRUE(board.updateCardsRequired("5,18,31,44,0"));
    board.updateCards("5,18");
    board.updateCards("");
    EXPECT_EQ(board.getCard(3), 44);
    EXPECT_THROW(board.getCard(4), Error);
}

} // namespace
} // namespace poker::cards
