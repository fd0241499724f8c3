#include "game/view/cards/CardPool.h"

#include "display/Animator.h"

namespace poker::game {

Ref<Card> CardPool::createBoardCard(int value) {
    return create(value, measures_.boardCardWidth, measures_.boardCardHeight);
}

Ref<Card> CardPool::createPlayerHandCard(int value) {
    return create(value, measures_.handCardWidth, measures_.handCardHeight);
}

Ref<Card> CardPool::createPlayerHandOpenCard(int value) {
    return create(value, measures_.handOpenCardWidth, measures_.handOpenCardHeight);
}

Ref<Card> CardPool::create(int value, double width, double height) {
    Ref<Card> card = spare_.get();
    card->init(value);
    card->setSize(width, height);
    return card;
}

void CardPool::release(std::vector<Ref<Card>>& cards) {
    for (Ref<Card>& card : std::exchange(cards, {})) {
        Animator::current().cancelTweensOf(*card);
        card->clear();
        if (!spare_.contains(card)) spare_.set(std::move(card));
    }
}

} // namespace poker::game
