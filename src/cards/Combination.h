#pragma once

#include <span>
#include <string>
#include <vector>

#include "cards/HandRank.h"
#include "kernel/Text.h"

namespace poker::cards {

struct CombinationLocaleTag {
    // The phrase that names a Category. Throws an Error for any other number.
    static Text getComboTag(int type);
};

// What a player's cards make, for display: the server decides who wins. It is empty without cards, or when
// one is hidden.
struct Combination {
    HandRank rank;
    Text comboNameTag;           // the phrase that names it
    std::vector<int> comboCards; // those that make it, in the order in which they were given
    std::vector<int> handCards;  // the best five: the same, then the highest others

    // "A♠ K♠ Q♠ J♠ 10♠"
    std::string toString() const;
};

// Of up to seven cards.
Combination getCombination(std::span<const int> cards);

// By the rules of a table.
class ICombinationHelper {
public:
    virtual ~ICombinationHelper() = default;
    virtual Combination getCombination(std::span<const int> playerCards,
                                       std::span<const int> boardCards) const = 0;
};

class HoldemCombinationHelper final : public ICombinationHelper {
public:
    Combination getCombination(std::span<const int> playerCards,
                               std::span<const int> boardCards) const override;
};

// Two of the player's cards with three of the board, or alone before there is one. While a card is hidden,
// the board counts alone.
class OmahaCombinationHelper final : public ICombinationHelper {
public:
    Combination getCombination(std::span<const int> playerCards,
                               std::span<const int> boardCards) const override;
};

} // namespace poker::cards
