#include "game/view/pots/RewardBehaviour.h"

#include "display/Animator.h"
#include "foundation/sound/SoundService.h"
#include "foundation/utils/Duration.h"

namespace poker::game {

using foundation::Duration;
using foundation::SoundName;
using foundation::SoundService;

namespace {
constexpr double CHIPS_APART = 0.02;
}

void RewardBehaviour::reward(const Ref<RewardModel>& reward, const Callback<>& onComplete) {
    clear();
    const bool isShowingCards = reward->isShowRewardCombinationCards;
    const double start = isShowingCards ? Duration::REWARD_CHIP_FLY_DELAY : 0;
    const double end = isShowingCards && !reward->winners().empty() ? start + Duration::DELAY_BETWEEN_REWARD
                                                                    : Duration::CHIP_FLY_FROM_BANK_TO_PLAYER;
    Animator::current().delayedCall(end, payment_.bind([this, reward, onComplete] {
        clear();
        // The hand goes on, whatever becomes of its pictures.
        Loop::current().guard([&] { rewardComplete.dispatch(reward); });
        onComplete();
    }));
    if (start > 0 && !reward->winners().empty()) {
        Animator::current().delayedCall(start, payment_.bind([this, reward] { pay(*reward); }));
    } else {
        pay(*reward);
    }
    rewardStarted.dispatch(reward);
}

void RewardBehaviour::pay(RewardModel& reward) {
    const auto& winners = reward.winners();
    for (const Ref<PotModel>& pot : reward.pots()) {
        const double share = std::floor(pot->amount / static_cast<double>(winners.size()));
        for (const Ref<RewardPlayerModel>& winner : winners)
            fly(share, pot->number, winner->refundChipsToCroupier ? croupier_ : winner->placePoint);
        if (winners.empty()) fly(pot->amount, pot->number, croupier_);
        if (const Ref<StackOfChips> stack = layer_->getBankStackByIndex(pot->number))
            layer_->factory().releaseChips(stack->takeChips(true));
    }
    reward.updatePlayersBalance();
}

void RewardBehaviour::fly(double amount, int pot, Point target) {
    const Ref<StackOfChips> stack = layer_->getBankStackByIndex(pot);
    if (!stack) return;
    const Chips chips = layer_->factory().getChips(amount);
    for (std::size_t i = 0; i < chips.size(); ++i) {
        const Ref<Chip>& chip = chips[i];
        const Point place = stack->calculateAnotherChipPosition(*chip, i, chips.size());
        chip->moveTo(place.x, place.y);
        layer_->moveChip(chip);
        Animator::current()
            .tween(*chip, Duration::CHIP_FLY_FROM_BANK_TO_PLAYER)
            .to(property::X, target.x)
            .to(property::Y, target.y)
            .to(property::ALPHA, 0)
            .delay(CHIPS_APART * static_cast<double>(i))
            .onComplete(
                bind(layer_.get(), [layer = layer_.get(), chip] { layer->factory().releaseChip(chip); }));
    }
    if (!chips.empty()) SoundService::getInstance()->playSound(SoundName::CHIP_MOVING);
}

} // namespace poker::game
