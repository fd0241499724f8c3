#pragma once

#include "game/view/cards/Card.h"
#include "kernel/Number.h"

namespace poker::game {

// Shows for a moment which cards have won: those of the winner's hand rise, those of his combination shine,
// and the others fade. With several winners it is called for each.
class ShowdownCardsBehaviour final : public Object {
public:
    // The line on which raised cards belong; NaN: where they lie.
    explicit ShowdownCardsBehaviour(double cardPositionY = NaN) : cardPositionY_(cardPositionY) {}

    void show(const std::vector<Ref<Card>>& cards, const std::vector<int>& rewardCards,
              const std::vector<int>& comboCards);
    void clear();

private:
    double cardPositionY_;
    std::vector<Weak<Card>> cards_;
};

} // namespace poker::game
