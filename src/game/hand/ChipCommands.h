#pragma once

#include "game/hand/HandStep.h"

// What the chips do in a hand. Each command works on the open table that it is given.
namespace poker::game {

class CollectBetsCommand final : public HandStep {
public:
    void execute() override;
};

// With the payload "animate" one after another, otherwise as they lie there.
class PutGeneralPotsCommand final : public HandStep {
public:
    void execute() override;

private:
    Inject<Injector> injector;
    InjectValue<bool> animate{"animate"};
};

// A bet that nobody has called goes back to its player.
class RefundChipsCommand final : public Command {
public:
    void execute() override;

private:
    void report(int seat);

    Inject<ILogger> logger;
    Inject<PokerGameModel> game;
    InjectValue<table::PotContract> refund;
};

// Pots of the same place are paid together, one place after another. Each pot is paid once.
class RewardPlayersCommand final : public HandStep {
public:
    void execute() override;

private:
    Ref<RewardModel> rewardFor(const Ref<PotModel>& pot) const;
};

} // namespace poker::game
