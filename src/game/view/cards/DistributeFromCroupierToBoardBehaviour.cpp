#include "game/view/cards/DistributeFromCroupierToBoardBehaviour.h"

#include "display/Animator.h"
#include "foundation/sound/SoundService.h"

namespace poker::game {

using foundation::SoundName;
using foundation::SoundService;

namespace {
constexpr double CARD_INDENT = 1.1; // from one card to the next, in widths of a card
constexpr int MIDDLE_CARD = 2;
constexpr double FLIGHT = 0.4;
constexpr double SECONDS_APART = 0.1;
} // namespace

void DistributeFromCroupierToBoardBehaviour::setCards(const std::vector<int>& values, bool animate) {
    const std::size_t old = cards_.size();
    for (std::size_t i = old; i < values.size(); ++i)
        take(values[i], SECONDS_APART * static_cast<double>(i - old), animate);
}

double DistributeFromCroupierToBoardBehaviour::cardPositionY() const {
    return pool_->measures().flop.y + pool_->measures().boardCardHeight / 2;
}

void DistributeFromCroupierToBoardBehaviour::take(int value, double delay, bool animate) {
    const TableMeasures& all = pool_->measures();
    const int slot = static_cast<int>(cards_.size()) - MIDDLE_CARD;
    const Point place{all.flop.x + slot * all.boardCardWidth * CARD_INDENT, cardPositionY()};
    const Ref<Card> card = pool_->createBoardCard(value);
    cards_.push_back(card);
    container_->addChild(card);
    if (!animate) {
        card->moveTo(place.x, place.y);
        return arrive(*card, false);
    }
    card->setAnimationState(CardAnimationState::TAKING);
    const Point croupier = all.croupierPoint();
    Animator::current()
        .tween(*card, FLIGHT)
        .fromTo(property::X, croupier.x, place.x)
        .fromTo(property::Y, croupier.y, place.y)
        .fromTo(property::ALPHA, 0, 1)
        .delay(delay)
        .onStart([] { SoundService::getInstance()->playSound(SoundName::DEALER_CARD_MOVE, 0, true); })
        .onComplete(bind(this, [this, landed = card.get()] { arrive(*landed, true); }));
}

void DistributeFromCroupierToBoardBehaviour::arrive(Card& card, bool animate) {
    ++arrived_;
    card.open(animate);
    if (isCardsDistributed()) allCardsDistributeComplete.dispatch();
}

void DistributeFromCroupierToBoardBehaviour::clear() {
    pool_->release(cards_);
    arrived_ = 0;
}

} // namespace poker::game
