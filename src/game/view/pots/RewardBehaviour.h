#pragma once

#include "game/Rewards.h"
#include "game/view/chips/ChipsContainer.h"
#include "kernel/Subject.h"

namespace poker::game {

// Pays a reward: the chips of its pots fly to the winners, or to the croupier when there is none.
class RewardBehaviour final : public Object {
public:
    RewardBehaviour(Ref<ChipsContainer> layer, Point croupier)
        : layer_(std::move(layer)), croupier_(croupier) {}

    // Calls back once, unless it is cleared or asked for another one before.
    void reward(const Ref<RewardModel>& reward, const Callback<>& onComplete);
    Signal<const Ref<RewardModel>&> rewardStarted;
    Signal<const Ref<RewardModel>&> rewardComplete;
    // Chips that fly already go on.
    void clear() { payment_.renew(); }

private:
    void pay(RewardModel& reward);
    void fly(double amount, int pot, Point target);

    Ref<ChipsContainer> layer_;
    Point croupier_;
    Subject payment_{this};
};

} // namespace poker::game
