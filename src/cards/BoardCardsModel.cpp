#include "cards/BoardCardsModel.h"

#include "cards/CardsFactory.h"
#include "kernel/Error.h"

namespace poker::cards {

void BoardCardsModel::updateCards(std::string_view list) {
    std::vector<int> cards = CardsFactory::createCards(list);
    if (cards.size() > cards_.size()) cards_.insert(cards_.end(), cards.begin() + cards_.size(), cards.end());
}

bool BoardCardsModel::updateCardsRequired(std::string_view list) const {
    return CardsFactory::createCards(list).size() > cards_.size();
}

int BoardCardsModel::getCard(std::size_t index) const {
    if (index >= cards_.size()) throw Error("Invalid card index: " + std::to_string(index));
    return cards_[index];
}

} // namespace poker::cards
