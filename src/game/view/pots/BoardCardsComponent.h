#pragma once

#include "game/view/cards/CardPool.h"
#include "game/view/cards/CardsComboBehaviour.h"
#include "game/view/cards/DistributeFromCroupierToBoardBehaviour.h"
#include "game/view/cards/ShowdownCardsBehaviour.h"

namespace poker::game {

// The cards in the middle of the table.
class BoardCardsComponent final : public DisplayContainer {
public:
    explicit BoardCardsComponent(Ref<CardPool> pool);

    // All cards of the board; the croupier deals those that don't lie there yet.
    void setCards(const std::vector<int>& cards, bool animate);
    // All cards have arrived, also when none was new. Without animation it comes after each.
    Signal<> cardsPut;

    // What a winner has won with; called for each.
    void showdown(const std::vector<int>& rewardCards, const std::vector<int>& comboCards);
    // Of the player's own combination.
    void showCombo(const std::vector<int>& comboCards);
    void setComboVisible(bool isVisible) { combo_->setVisible(isVisible); }
    void clearCombo() { combo_->clear(); }
    void clear();
    void dispose() override;

    const std::vector<Ref<Card>>& cards() const noexcept { return dealing_->cards(); }

private:
    void onCardsPut();

    Ref<DisplayContainer> row_ = make<DisplayContainer>();
    Ref<DistributeFromCroupierToBoardBehaviour> dealing_;
    Ref<ShowdownCardsBehaviour> showdown_;
    Ref<CardsComboBehaviour> combo_ = make<CardsComboBehaviour>();
};

} // namespace poker::game
