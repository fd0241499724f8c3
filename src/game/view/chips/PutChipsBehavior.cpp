#include "game/view/chips/PutChipsBehavior.h"

#include "display/Animator.h"
#include "foundation/sound/SoundService.h"
#include "foundation/utils/Duration.h"

namespace poker::game {

using foundation::Duration;
using foundation::SoundName;
using foundation::SoundService;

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
        if (animate) chip->flyIn(croupier_, place, Duration::CHIP_FLY_FROM_CROUPIER_TO_BANK);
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
