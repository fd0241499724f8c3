#include "game/view/cards/ShowdownCardsBehaviour.h"

#include <algorithm>

#include "display/Animator.h"

namespace poker::game {

namespace {
constexpr double RISE = 0.5;
constexpr double FALL = 1.5;
} // namespace

void ShowdownCardsBehaviour::show(const std::vector<Ref<Card>>& cards, const std::vector<int>& rewardCards,
                                  const std::vector<int>& comboCards) {
    cards_.assign(cards.begin(), cards.end());
    for (const Ref<Card>& card : cards) {
        if (!std::isnan(cardPositionY_)) card->setY(cardPositionY_);
        if (std::ranges::count(rewardCards, card->value()) > 0) {
            const double line = card->y();
            Animator::current()
                .tween(*card, RISE)
                .to(property::Y, line - card->explicitHeight() / 3)
                .onComplete(bind(this, [raised = card.get(), line] {
                    Animator::current().tween(*raised, FALL).to(property::Y, line);
                }));
        }
        if (std::ranges::count(comboCards, card->value()) > 0) {
            card->setRewardCombo(true);
        } else {
            card->setRewardNoCombo(true);
        }
    }
    if (!cards.empty())
        Animator::current().delayedCall(RISE + FALL, bind(this, &ShowdownCardsBehaviour::clear));
}

void ShowdownCardsBehaviour::clear() {
    Animator::current().cancelCallsOf(bind(this, &ShowdownCardsBehaviour::clear));
    for (const Weak<Card>& card : std::exchange(cards_, {})) {
        if (card) card->clearReward();
    }
}

} // namespace poker::game
