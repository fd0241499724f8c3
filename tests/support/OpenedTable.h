#pragma once

#include "game/GameEvents.h"
#include "game/PokerGameModel.h"
#include "support/TestContext.h"
#include "tables/Dealer.h"

namespace poker {

// The open table without a screen: does to its model what the commands of a hand do, with views that answer
// at once.
class OpenedTable : public Object {
public:
    OpenedTable(TestContext& test, server::Dealer& dealer) : test_(test), dealer_(dealer) {}

    // Loads the table as the server has it now.
    void load(const server::Player& viewer) {
        using namespace game;
        if (model) model->destroy();
        endSubscriptions();
        model = test_.injector().create<PokerGameModel>();
        const auto table = make<table::TableModel>();
        table->init(dealer_.contract());
        model->initGame(table);

        const GameContractWrapper hand{dealer_.game()};
        if (hand.game) model->onGameUpdate(&hand);
        std::vector<PokerPlayerContract> players;
        for (int i = 0; i < dealer_.kind.seats; ++i)
            players.push_back(dealer_.seat(i));
        model->setPlayers(players);
        if (const int own = dealer_.seatOf(viewer); own >= 0) {
            const UpdatePokerPlayerContract me{dealer_.seat(own, &viewer)};
            model->onPlayerUpdate(&me);
        }
        for (int i = 0; i < dealer_.kind.seats; ++i) {
            if (const auto player = model->players().getPlayerByIndex(i)) model->addPlayerToPlace(player);
        }
        model->places().updateDealer(model->gameState().dealerIndex());
        model->listen(PokerGameEvent::ADD_POT, this, &OpenedTable::showPot);
        model->listen(PokerGameEvent::UPDATE_POT, this, &OpenedTable::showPot);
        model->listen(PokerGameEvent::REWARD, this, &OpenedTable::showReward);
        test_.injector().create<PutPotsModel>(model, model->potsModel())->run(model->gameState().pots(), {});
        openBoard();
        if (hand.game && hand.game->currentRound == RoundTypes::SHOWDOWN && hand.game->roundEnd) pay();

        test_.bus().listen(GameModelEvent::GAME_START, this, [this] {
            model->clearBeforeGame();
            model->places().updateDealer(model->gameState().dealerIndex());
        });
        test_.bus().listen(GameModelEvent::ROUND_START, this, [this] { openBoard(); });
        test_.bus().listen(GameModelEvent::ROUND_COMPLETE, this, [this] {
            test_.injector()
                .create<PutPotsQueueModel>(model, model->potsModel())
                ->run(model->gameState().pots(), {});
        });
        test_.bus().listen(GameModelEvent::FINISH_GAME, this, [this] { pay(); });
        test_.bus().listen(GameModelEvent::END_GAME, this, [this] { model->clearAfterGame(); });
    }

    Ref<game::PokerGameModel> model;

private:
    void openBoard() { model->boardCards().updateCards(model->gameState().cards()); }
    void showPot(game::PokerGameEvent& event) { event.data.get<game::PotShowing>().onComplete(); }
    void showReward(game::PokerGameEvent& event) {
        const auto& reward = event.data.get<game::RewardShowing>();
        reward.rewardModel->updatePlayersBalance();
        reward.completeCallback();
    }
    void pay() {
        using namespace game;
        RewardQueueModel& queue = model->rewardPlayerModel();
        for (const auto& pot : model->potsModel()->pots()) {
            Ref<RewardModel> reward = queue.getRewardByPlace(pot->currentPlace);
            const bool isNew = !reward;
            if (isNew) reward = make<RewardModel>();
            reward->addPot(pot);
            if (!isNew) continue;
            for (const int seat : pot->playerIndexes()) {
                const auto player = model->players().getPlayerByIndex(seat);
                if (player && !player->cards().empty())
                    reward->addWinner(make<RewardPlayerModel>(player, Point{}));
            }
            queue.addReward(reward);
        }
        queue.run({});
    }

    TestContext& test_;
    server::Dealer& dealer_;
};

} // namespace poker
