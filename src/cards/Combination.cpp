#include "cards/Combination.h"

#include <algorithm>
#include <array>
#include <bit>
#include <functional>

#include "cards/CardModel.h"
#include "kernel/Error.h"

namespace poker::cards {

namespace {

constexpr int suitOf(int card) {
    return card / CardModel::QUALITY_RATIO;
}
constexpr int rankOf(int card) {
    return card % CardModel::QUALITY_RATIO;
}

int flushSuit(std::span<const int> cards) {
    std::array<int, 4> count{};
    for (const int card : cards)
        ++count[suitOf(card)];
    return static_cast<int>(std::ranges::max_element(count) - count.begin());
}

// How many cards of each rank make the combination.
std::array<int, Rank::ACE + 1> neededRanks(HandRank hand) {
    std::array<int, Rank::ACE + 1> needed{};
    const auto need = [&](unsigned ranks, int count) {
        for (int rank = Rank::TWO; rank <= Rank::ACE; ++rank) {
            if (ranks >> (rank + 1) & 1) needed[rank] = count;
        }
        if (ranks & 1) needed[Rank::ACE] = count;
    };
    switch (hand.category()) {
        case Category::HIGH_CARD: need(std::bit_floor(hand.kickers()), 1); break;
        case Category::FULL_HOUSE:
            need(hand.main(), 3);
            need(hand.kickers(), 2);
            break;
        case Category::FOUR_OF_A_KIND:
        case Category::THREE_OF_A_KIND:
        case Category::TWO_PAIR:
        case Category::ONE_PAIR: need(hand.main(), 4); break;
        default: need(hand.main(), 1);
    }
    return needed;
}

} // namespace

Text CombinationLocaleTag::getComboTag(int type) {
    static constexpr const char* NAMES[] = {"royalFlush", "straightFlush", "quads", "fullHouse",
                                            "flush",      "straight",      "set",   "twoPairs",
                                            "onePair",    "highCard"};
    if (!Category::isValid(type)) throw Error("Invalid type combination'" + std::to_string(type) + "'");
    return std::string("common.cardCombinations.") + NAMES[type - 1];
}

std::string Combination::toString() const {
    std::string text;
    for (const int card : comboCards)
        text += (text.empty() ? "" : " ") + CardModel(card).toString();
    return text;
}

Combination getCombination(std::span<const int> cards) {
    if (cards.empty() || !std::ranges::all_of(cards, CardModel::isOpen)) return {};
    Combination result{.rank = rankHand(CardSet(cards))};
    const int category = result.rank.category();
    result.comboNameTag = CombinationLocaleTag::getComboTag(category);

    const bool suited = category <= Category::STRAIGHT_FLUSH || category == Category::FLUSH;
    const int suit = suited ? flushSuit(cards) : 0;
    auto needed = neededRanks(result.rank);
    std::vector<int> others;
    for (const int card : cards) {
        const bool makesIt = (!suited || suitOf(card) == suit) && needed[rankOf(card)] > 0;
        if (makesIt) --needed[rankOf(card)];
        (makesIt ? result.comboCards : others).push_back(card);
    }
    std::ranges::stable_sort(others, std::greater(), rankOf);
    result.handCards = result.comboCards;
    for (const int card : others) {
        if (result.handCards.size() >= 5) break;
        result.handCards.push_back(card);
    }
    return result;
}

Combination HoldemCombinationHelper::getCombination(std::span<const int> playerCards,
                                                    std::span<const int> boardCards) const {
    std::vector<int> cards(playerCards.begin(), playerCards.end());
    cards.insert(cards.end(), boardCards.begin(), boardCards.end());
    return cards::getCombination(cards);
}

} // namespace poker::cards
