#pragma once

#include "game/view/cards/CardPool.h"

namespace poker::game {

// Deals the cards of the board, and turns them over where they lie.
class DistributeFromCroupierToBoardBehaviour final : public Object {
public:
    // Cards lie in the container, side by side around the table's flop point.
    DistributeFromCroupierToBoardBehaviour(Ref<DisplayContainer> container, Ref<CardPool> pool)
        : container_(std::move(container)), pool_(std::move(pool)) {}

    // All values of the board; those that lie there already stay.
    void setCards(const std::vector<int>& values, bool animate);
    const std::vector<Ref<Card>>& cards() const noexcept { return cards_; }
    bool isCardsDistributed() const noexcept { return arrived_ == cards_.size(); }
    // The lower edge of the row.
    double cardPositionY() const;
    void clear();

    // Each time that none is on its way any more.
    Signal<> allCardsDistributeComplete;

private:
    void take(int value, double delay, bool animate);
    void arrive(Card& card, bool animate);

    Ref<DisplayContainer> container_;
    Ref<CardPool> pool_;
    std::vector<Ref<Card>> cards_;
    std::size_t arrived_ = 0;
};

} // namespace poker::game
