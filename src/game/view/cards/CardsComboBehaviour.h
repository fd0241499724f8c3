#pragma once

#include "game/view/cards/Card.h"
#include "kernel/Subject.h"

namespace poker::game {

// Frames the cards of the player's own combination, each once it lies face up.
class CardsComboBehaviour final : public Object {
public:
    void setCards(const std::vector<Ref<Card>>& cards);
    void showBackLight(const std::vector<int>& comboCards);
    // Hidden frames come back without a new showBackLight().
    void setVisible(bool isVisible);
    void clear();

private:
    void mark(Card& card);
    void clearCombo();

    Subject shown_{this};
    std::vector<Ref<Card>> cards_;
    std::vector<int> comboCards_;
    bool isVisible_ = false;
};

} // namespace poker::game
