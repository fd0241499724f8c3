#include "game/view/chips/BetBehaviour.h"

#include "display/Animator.h"
#include "foundation/sound/SoundService.h"
#include "foundation/utils/Duration.h"

namespace poker::game {

using foundation::Duration;
using foundation::SoundName;
using foundation::SoundService;

namespace {

constexpr double BETS_APART = 0.05;
constexpr double COLLECTED_APART = 0.02;

} // namespace

BetBehaviour::BetBehaviour(Ref<ChipsContainer> layer, Ref<StackOfChips> stack, Point seat, Point place,
                           int index)
    : layer_(std::move(layer)), stack_(std::move(stack)), seat_(seat) {
    layer_->addPlayerStack(stack_, place, index);
}

void BetBehaviour::bet(double amount, bool animate) {
    layer_->factory().releaseChips(stack_->takeChips(true));
    stack_->addChips(layer_->factory().getChips(amount), animate);
    double delay = 0;
    for (const Ref<Chip>& chip : stack_->chips()) {
        const Point place = stack_->calculateChipPosition(*chip);
        chip->moveTo(place.x, place.y);
        if (!animate) continue;
        chip->flyIn(seat_, place, Duration::CHIP_FLY_FROM_PLAYER_TO_BET_CONTAINER)
            .ease(ease::backOut)
            .delay(delay);
        delay += BETS_APART;
    }
    if (animate && stack_->hasChips()) SoundService::getInstance()->playSound(SoundName::CHIP_PUT);
}

void BetBehaviour::clear() {
    stack_->clear();
    layer_->removeStackOfChips(stack_);
}

void CollectBehaviour::collect() {
    const Chips& chips = stack_->takeChips(true);
    if (chips.empty()) return;
    double delay = 0;
    for (const Ref<Chip>& chip : chips) {
        Animator::current().cancelTweensOf(*chip); // it may still be on its way to the stack
        layer_->moveChip(chip);
        Animator::current()
            .tween(*chip, Duration::CHIP_FLY_FROM_PLAYER_TO_CROUPIER)
            .to(property::X, croupier_.x)
            .to(property::Y, croupier_.y)
            .to(property::ALPHA, 0)
            .ease(ease::linear)
            .delay(delay)
            .onComplete(bind(stack_.get(), [stack = stack_.get(), chip] { stack->removeChip(chip); }));
        delay += COLLECTED_APART;
    }
    SoundService::getInstance()->playSound(SoundName::CHIP_MOVING);
}

void TipsBehaviour::tips(double amount) {
    const Ref<Chip> chip = layer_->factory().getChip(amount);
    layer_->moveChip(chip);
    chip->flyIn(seat_, croupier_, Duration::SEND_TIPS_PLAYER_TO_CROUPIER)
        .onComplete(bind(layer_.get(), [layer = layer_.get(), chip] { layer->factory().releaseChip(chip); }));
    SoundService::getInstance()->playSound(SoundName::CHIP_PUT);
}

} // namespace poker::game
