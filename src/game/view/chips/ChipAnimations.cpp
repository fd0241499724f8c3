#include "game/view/chips/ChipAnimations.h"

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

// From the point, where it can't be seen yet.
Tween& flyIn(Chip& chip, Point from, Point to, double seconds) {
    return Animator::current()
        .tween(chip, seconds)
        .fromTo(property::X, from.x, to.x)
        .fromTo(property::Y, from.y, to.y)
        .fromTo(property::ALPHA, 0, 1);
}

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
        flyIn(*chip, seat_, place, Duration::CHIP_FLY_FROM_PLAYER_TO_BET_CONTAINER)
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
    flyIn(*chip, seat_, croupier_, Duration::SEND_TIPS_PLAYER_TO_CROUPIER)
        .onComplete(bind(layer_.get(), [layer = layer_.get(), chip] { layer->factory().releaseChip(chip); }));
    SoundService::getInstance()->playSound(SoundName::CHIP_PUT);
}

void PutChipsBehavior::put(int pot, double amount, bool animate, const Callback<>& onComplete) {
    Ref<StackOfChips> stack = layer_->getBankStackByIndex(pot);
    if (!stack) {
        stack = make<StackOfChips>();
        // A layout may have fewer points than there are pots.
        const std::size_t last = pots_.size() - 1;
        layer_->addBankStack(stack, pots_.at(std::min<std::size_t>(pot, last)), pot);
    }
    layer_->factory().releaseChips(stack->takeChips(false));
    stack->addChips(layer_->factory().getChips(amount), animate);
    for (const Ref<Chip>& chip : stack->chips()) {
        const Point place = stack->calculateChipPosition(*chip);
        chip->moveTo(place.x, place.y);
        if (animate) flyIn(*chip, croupier_, place, Duration::CHIP_FLY_FROM_CROUPIER_TO_BANK);
    }
    if (!animate) return;
    const Callback<> report = flights_.bind([this, onComplete] {
        if (onComplete) onComplete();
        putChipsComplete.dispatch();
    });
    if (!stack->hasChips()) return report(); // the hand waits for it
    SoundService::getInstance()->playSound(SoundName::CHIP_MOVING);
    Animator::current().delayedCall(Duration::CHIP_FLY_FROM_CROUPIER_TO_BANK, report);
}

void PutChipsBehavior::clear() {
    flights_.renew();
    layer_->clear();
}

} // namespace poker::game
