#pragma once

#include <string_view>
#include <vector>

namespace poker::cards {

// The open board of a hand. It only grows, until the hand is over.
class BoardCardsModel {
public:
    const std::vector<int>& cards() const { return cards_; }

    // Adds the cards of the list that are not there yet.
    void updateCards(std::string_view list);
    // Whether it has any.
    bool updateCardsRequired(std::string_view list) const;

    // Throws an Error when there is no such card.
    int getCard(std::size_t index) const;
    void clear() { cards_.clear(); }

private:
    std::vector<int> cards_;
};

} // namespace poker::cards
