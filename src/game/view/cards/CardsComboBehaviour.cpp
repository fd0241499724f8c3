#include "game/view/cards/CardsComboBehaviour.h"

#include <algorithm>

namespace poker::game {

void CardsComboBehaviour::setCards(const std::vector<Ref<Card>>& cards) {
    shown_.renew();
    cards_ = cards;
    for (const Ref<Card>& card : cards_)
        shown_.listen(card->animationStateChanged, [this](Card& changed) { mark(changed); });
}

void CardsComboBehaviour::showBackLight(const std::vector<int>& comboCards) {
    clearCombo();
    comboCards_ = comboCards;
    for (const Ref<Card>& card : cards_)
        mark(*card);
}

void CardsComboBehaviour::mark(Card& card) {
    if (card.animationState() != CardAnimationState::OPENED) return;
    if (std::ranges::count(comboCards_, card.value()) == 0) return;
    card.setCombo(true);
    card.setComboVisible(isVisible_);
}

void CardsComboBehaviour::setVisible(bool isVisible) {
    isVisible_ = isVisible;
    for (const Ref<Card>& card : cards_)
        card->setComboVisible(isVisible);
}

void CardsComboBehaviour::clearCombo() {
    for (const Ref<Card>& card : cards_)
        card->setCombo(false);
}

void CardsComboBehaviour::clear() {
    clearCombo();
    shown_.renew();
    cards_.clear();
    comboCards_.clear(); // the next hand may bring the same cards
}

} // namespace poker::game
