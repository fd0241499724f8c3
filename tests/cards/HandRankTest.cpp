#include "cards/HandRank.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "support/Deck.h"

namespace poker::cards {
namespace {

template <class Visit>
void eachChoice(std::span<const int> cards, std::size_t count, const Visit& visit, CardSet chosen = {}) {
    if (count == 0) return visit(chosen);
    for (std::size_t i = 0; i + count <= cards.size(); ++i) {
        CardSet next = chosen;
        next.add(cards[i]);
        eachChoice(cards.subspan(i + 1), count - 1, visit, next);
    }
}

TEST(HandRank, CountsTheHandsOfEachCategory) {
    std::array<int, 52> deck;
    std::iota(deck.begin(), deck.end(), 0);
    std::array<int, 11> hands{};
    eachChoice(deck, 5, [&](CardSet five) { ++hands[rankHand(five).category()]; });
    EXPECT_THAT(hands,
                testing::ElementsAre(0, 4, 36, 624, 3744, 5108, 10200, 54912, 123552, 1098240, 1302540));
}

TEST(HandRank, FindsTheBestFiveOfSixAndSeven) {
    Deck deck;
    for (int i = 0; i < 20000; ++i) {
        const auto cards = deck.deal(6 + i % 2);
        HandRank best;
        eachChoice(cards, 5, [&](CardSet five) { best = std::max(best, rankHand(five)); });
        ASSERT_EQ(rankHand(CardSet(cards)), best) << testing::PrintToString(cards);
    }
}

TEST(HandRank, TakesTwoAndThreeInOmaha) {
    Deck deck;
    for (int i = 0; i < 20000; ++i) {
        const auto cards = deck.deal(7 + i % 3);
        const auto pocket = cards.first(4), board = cards.subspan(4);
        HandRank best;
        eachChoice(pocket, 2, [&](CardSet two) {
            eachChoice(board, 3, [&](CardSet five) { best = std::max(best, rankHand(five)); }, two);
        });
        ASSERT_EQ(rankOmaha(pocket, board), best) << testing::PrintToString(cards);
    }
}

} // namespace
} // namespace poker::cards
