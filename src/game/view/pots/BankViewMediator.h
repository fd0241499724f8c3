#pragma once

#include "game/PokerGameModel.h"
#include "game/view/pots/BankView.h"
#include "mvc/Mediator.h"

namespace poker::game {

// Shows the pots of the open table, and answers the hand that waits for them.
class BankViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onCreateGame(const Ref<PokerGameModel>& game);
    void putPots();
    void showPot(const PotShowing& showing);
    void reward(const RewardShowing& showing);
    void refund(const ChipsRefund& refund);

    Inject<BankView> view;
    Ref<PokerGameModel> game_;
};

} // namespace poker::game
