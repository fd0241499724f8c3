#include "cards/CardsFactory.h"

#include <algorithm>
#include <charconv>

#include "cards/CardModel.h"

namespace poker::cards {

std::vector<int> CardsFactory::createCards(std::string_view list) {
    std::vector<int> cards;
    if (list.find_first_not_of(" \t\r\n") == std::string_view::npos) return cards;
    while (!list.empty()) {
        const std::size_t end = std::min(list.find(','), list.size());
        const char* const start = list.data() + std::min(list.find_first_not_of(' '), end);
        std::from_chars(start, list.data() + end, cards.emplace_back(CardModel::EMPTY));
        list.remove_prefix(std::min(end + 1, list.size()));
    }
    return cards;
}

std::vector<int> CardsFactory::createPlayerCardsFromContract(const CardContract& contract) {
    constexpr std::uint32_t DECK = 52;
    std::vector<int> cards = createCards(contract.values);
    cards.resize(std::min(contract.count, DECK), CardModel::EMPTY);
    return cards;
}

std::vector<int> CardsFactory::createCombinationCardsFromString(std::string_view list) {
    std::vector<int> cards = createCards(list);
    if (cards.empty()) cards.assign(5, CardModel::EMPTY);
    return cards;
}

} // namespace poker::cards
