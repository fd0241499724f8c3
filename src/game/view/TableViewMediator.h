#pragma once

#include "game/PokerGameModel.h"
#include "game/view/TableView.h"
#include "mvc/Mediator.h"

namespace poker::game {

// Builds the scene once its game is to be seen, and keeps it true to the hand.
class TableViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onShowGame();
    void onCreateGame(const Ref<PokerGameModel>& game);
    void showBlinds();
    void makeCroupierMenu();
    void updateCroupierMenu();
    void updateWaiting();
    bool isWaitingForOpponent() const;
    void onReward(const Ref<RewardModel>& reward);
    // The phrase that names the last winner's cards; empty when they aren't known.
    Text showWinners(const RewardModel& reward);
    void showLosers(const RewardModel& reward);
    void hideLosers();

    Inject<TableView> view;
    Ref<PokerGameModel> game_;
    Ref<ListCollection> croupierMenu_;
};

} // namespace poker::game
