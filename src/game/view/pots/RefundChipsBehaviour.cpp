#include "game/view/pots/RefundChipsBehaviour.h"

#include "display/Animator.h"
#include "foundation/sound/SoundService.h"
#include "foundation/utils/Duration.h"

namespace poker::game {

using foundation::Duration;
using foundation::SoundName;
using foundation::SoundService;

namespace {
constexpr double REST = 1; // so that the player sees what comes back
constexpr double CHIPS_APART = 0.02;
} // namespace

void RefundChipsBehaviour::refund(const table::PotContract& refund, Point seat, int stack) {
    clear();
    putting_->put(stack, refund.amount, true, refund_.bind([this, seat, stack] {
        Animator::current().delayedCall(REST, refund_.bind([this, seat, stack] { flyBack(seat, stack); }));
    }));
}

void RefundChipsBehaviour::flyBack(Point seat, int number) {
    const Ref<StackOfChips> stack = layer_->getBankStackByIndex(number);
    if (!stack) return;
    double delay = Duration::DELAY_CHIP_FLY_FROM_BANK_TO_PLAYER;
    for (const Ref<Chip>& chip : stack->takeChips(true)) {
        stack->moveChip(chip);
        Tween& flight =
            Animator::current()
                .tween(*chip, Duration::CHIP_FLY_FROM_BANK_TO_PLAYER)
                .to(property::X, seat.x)
                .to(property::Y, seat.y)
                .to(property::ALPHA, 0)
                .delay(delay)
                .onComplete(bind(stack.get(), [stack = stack.get(), chip] { stack->removeChip(chip); }));
        if (chip == stack->chips().front())
            flight.onStart([] { SoundService::getInstance()->playSound(SoundName::CHIP_MOVING); });
        delay += CHIPS_APART;
    }
}

} // namespace poker::game
