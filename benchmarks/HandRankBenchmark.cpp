/*
 * Compares the direct ranking of poker hands with a search through all allowed choices of five
 * cards, for seven cards and for Omaha. The four cases run through the same prepared deals, and
 * the search uses rankHand for each choice it completes.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <vector>

#include "cards/HandRank.h"
#include "support/Deck.h"

namespace poker::cards {
namespace {

constexpr std::size_t DEALS = 1 << 14; // too many for the branch predictor to learn
// The first four cards of a deal are the pocket, the other five the board. The seven-card cases
// take the first seven.
constexpr std::size_t POCKET = 4;

using Deal = std::array<int, POCKET + 5>;

const std::vector<Deal>& deals() {
    static const std::vector<Deal> all = [] {
        std::vector<Deal> deals(DEALS);
        Deck deck;
        for (Deal& deal : deals)
            std::ranges::copy(deck.deal(deal.size()), deal.begin());
        return deals;
    }();
    return all;
}

template <class Rank>
void rankAll(benchmark::State& state, const Rank& rank) {
    std::size_t i = 0;
    // Makes the deals before the loop, as the first call would otherwise be timed with them.
    deals();
    for (auto _ : state)
        benchmark::DoNotOptimize(rank(deals()[i++ % DEALS]));
    state.SetItemsProcessed(state.iterations());
}

// Picks count more cards and returns the best rank. Going on behind the card just taken yields
// each choice once: five of seven make 21.
template <class Rank>
HandRank bestOfAll(std::span<const int> cards, std::size_t count, CardSet chosen, const Rank& rank) {
    if (count == 0) return rank(chosen);
    HandRank best;
    for (std::size_t i = 0; i + count <= cards.size(); ++i) {
        CardSet next = chosen;
        next.add(cards[i]);
        best = std::max(best, bestOfAll(cards.subspan(i + 1), count - 1, next, rank));
    }
    return best;
}

void rankSevenCards(benchmark::State& state) {
    rankAll(state, [](const Deal& deal) { return rankHand(CardSet(std::span(deal).first(7))); });
}
BENCHMARK(rankSevenCards);

void searchSevenCards(benchmark::State& state) {
    rankAll(state, [](const Deal& deal) { return bestOfAll(std::span(deal).first(7), 5, {}, rankHand); });
}
BENCHMARK(searchSevenCards);

void rankOmahaHands(benchmark::State& state) {
    rankAll(state, [](const Deal& deal) {
        return rankOmaha(std::span(deal).first(POCKET), std::span(deal).subspan(POCKET));
    });
}
BENCHMARK(rankOmahaHands);

void searchOmahaHands(benchmark::State& state) {
    rankAll(state, [](const Deal& deal) {
        const std::span board = std::span(deal).subspan(POCKET);
        // Two of four and three of five: 6 times 10 makes 60 hands to rank.
        return bestOfAll(std::span(deal).first(POCKET), 2, {},
                         [&](CardSet two) { return bestOfAll(board, 3, two, rankHand); });
    });
}
BENCHMARK(searchOmahaHands);

} // namespace
} // namespace poker::cards
