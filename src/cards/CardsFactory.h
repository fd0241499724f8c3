#pragma once

#include <string_view>
#include <vector>

#include "cards/CardContract.h"

namespace poker::cards {

// The values of cards from what the server sends.
struct CardsFactory {
    // Of a list like "12,25,3". What is no number there is a hidden card.
    static std::vector<int> createCards(std::string_view list);
    // As many as the player holds; those that this client may not see are hidden.
    static std::vector<int> createPlayerCardsFromContract(const CardContract& contract);
    // To evaluate them; five hidden cards when there are none.
    static std::vector<int> createCombinationCardsFromString(std::string_view list);
};

} // namespace poker::cards
