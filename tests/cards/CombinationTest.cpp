#include "cards/Combination.h"

#include <gmock/gmock.h>

#include "cards/PlainWalk.h"
#include "kernel/Error.h"
#include "support/Deck.h"

namespace poker::cards {
namespace {

using Cards = std::vector<int>;
using testing::ElementsAre;

const HoldemCombinationHelper holdem;
const OmahaCombinationHelper omaha;

void expectSame(const Combination& combination, const PlainWalk& walk, const Cards& cards) {
    ASSERT_EQ(combination.rank.category(), walk.type) << testing::PrintToString(cards);
    ASSERT_EQ(combination.comboNameTag, CombinationLocaleTag::getComboTag(walk.type));
    ASSERT_EQ(combination.comboCards, walk.comboCards) << testing::PrintToString(cards);
    ASSERT_EQ(combination.handCards, walk.handCards) << testing::PrintToString(cards);
}

TEST(Combination, NamesTheHoldemHandAndItsCards) {
    Deck deck;
    for (int i = 0; i < 50000; ++i) {
        const auto cards = deck.deal(2 + i % 6);
        const Combination combination = holdem.getCombination(cards.first(2), cards.subspan(2));
        const Cards all(cards.begin(), cards.end());
        ASSERT_NO_FATAL_FAILURE(expectSame(combination, PlainWalk(all), all));
    }
}

TEST(Combination, OrdersHandsWithTheirKickers) {
    Deck deck;
    for (int i = 0; i < 20000; ++i) {
        const auto cards = deck.deal(9);
        Cards mine(cards.begin(), cards.end() - 2), yours(cards.begin() + 2, cards.end()); // five in common
        const int order = PlainWalk::compare(PlainWalk(mine), PlainWalk(yours));
        const HandRank a = rankHand(CardSet(mine)), b = rankHand(CardSet(yours));
        ASSERT_EQ(order<0, a> b) << testing::PrintToString(cards);
        ASSERT_EQ(order == 0, a == b) << testing::PrintToString(cards);
    }
}

TEST(Combination, TakesTheFirstOfTheBestOmahaHands) {
    Deck deck;
    for (int i = 0; i < 4000; ++i) {
        constexpr int BOARD[] = {0, 3, 4, 5};
        const auto cards = deck.deal(4 + BOARD[i % 4]);
        const auto board = cards.subspan(4);
        std::vector<PlainWalk> walks;
        for (int a = 0; a < 4; ++a) {
            for (int b = a + 1; b < 4; ++b) {
                if (board.empty()) walks.emplace_back(Cards{cards[a], cards[b]});
                for (std::size_t c = 0; c < board.size(); ++c) {
                    for (std::size_t d = c + 1; d < board.size(); ++d) {
                        for (std::size_t e = d + 1; e < board.size(); ++e)
                            walks.emplace_back(Cards{cards[a], cards[b], board[c], board[d], board[e]});
                    }
                }
            }
        }
        const auto best = std::ranges::min_element(
            walks, [](const auto& a, const auto& b) { return PlainWalk::compare(a, b) < 0; });
        ASSERT_NO_FATAL_FAILURE(expectSame(omaha.getCombination(cards.first(4), board), *best,
                                           Cards(cards.begin(), cards.end())));
    }
}

// What random hands rarely show.
TEST(Combination, KnowsTheRareHands) {
    struct Case {
        Cards cards;
        int category;
        Cards comboCards;
    };
    const Case cases[] = {
        {{51, 50, 49, 48, 47, 13, 1}, Category::ROYAL_FLUSH, {51, 50, 49, 48, 47}},
        {{51, 39, 40, 41, 42, 50, 20}, Category::STRAIGHT_FLUSH, {51, 39, 40, 41, 42}},
        {{39, 40, 41, 42, 43, 50, 51}, Category::STRAIGHT_FLUSH, {39, 40, 41, 42, 43}},
        {{25, 0, 27, 41, 16, 7, 37}, Category::STRAIGHT, {25, 0, 27, 41, 16}},
    };
    for (const auto& [cards, category, comboCards] : cases) {
        const Combination combination = getCombination(cards);
        EXPECT_EQ(combination.rank.category(), category);
        EXPECT_EQ(combination.comboCards, comboCards);
        EXPECT_EQ(combination.handCards, comboCards);
        expectSame(combination, PlainWalk(cards), cards);
    }
    EXPECT_EQ(getCombination(cases[0].cards).toString(), "A♠ K♠ Q♠ J♠ 10♠");
}

TEST(Combination, IsNoneWhileACardIsHidden) {
    const Cards kings{11, 24}, flop{0, 14, 28};
    EXPECT_EQ(holdem.getCombination(kings, flop).comboNameTag, "common.cardCombinations.onePair");
    for (const int hidden : {-1, 52, -2147483647 - 1}) {
        const Combination none = holdem.getCombination(Cards{11, hidden}, flop);
        EXPECT_TRUE(none.comboNameTag.isNone());
        EXPECT_THAT(none.handCards, ElementsAre());
        // Omaha still tells what lies on the board.
        EXPECT_THAT(omaha.getCombination(Cards{11, 24, 37, hidden}, flop).comboCards, ElementsAre(28));
        EXPECT_TRUE(omaha.getCombination(kings, Cards{0, 14, hidden}).comboNameTag.isNone());
    }
    EXPECT_THROW(CombinationLocaleTag::getComboTag(0), Error);
}

} // namespace
} // namespace poker::cards
