#include "game/view/pots/BankViewMediator.h"

#include "foundation/events/ApplicationEvent.h"
#include "game/view/MetaTable.h"

namespace poker::game {

void BankViewMediator::initialize() {
    rememberedEvents->listen(foundation::ApplicationEvent::CREATE_GAME, this,
                             &BankViewMediator::onCreateGame);
}

// The next game gets a scene of its own.
void BankViewMediator::onCreateGame(const Ref<PokerGameModel>& game) {
    if (game_) return;
    game_ = game;
    game->listen(PokerGameEvent::ADD_POTS, this, &BankViewMediator::putPots);
    game->listen(PokerGameEvent::ADD_POT, this, &BankViewMediator::showPot);
    game->listen(PokerGameEvent::UPDATE_POT, this, &BankViewMediator::showPot);
    game->listen(PokerGameEvent::REWARD, this, &BankViewMediator::reward);
    game->listen(PokerGameEvent::REFUND_CHIPS, this, &BankViewMediator::refund);
    game->listen(PokerGameEvent::AFTER_GAME, this, [this] { view->clear(); });
    // The end of the hand before may be lost.
    game->listen(PokerGameEvent::BEFORE_GAME, this, [this] { view->clearPots(); });
}

void BankViewMediator::putPots() {
    for (const Ref<PotModel>& pot : game_->potsModel()->pots())
        view->updateBank(pot->number, pot->amount, false);
}

void BankViewMediator::showPot(const PotShowing& showing) {
    view->updateBank(showing.potModel->number, showing.potModel->amount, true, showing.onComplete);
}

void BankViewMediator::reward(const RewardShowing& showing) {
    RewardModel& reward = *showing.rewardModel;
    reward.isShowRewardCombinationCards = game_->isShowRewardCombinationCards();
    for (const Ref<RewardPlayerModel>& winner : reward.winners()) {
        const int seat = winner->pokerPlayerModel->index();
        winner->refundChipsToCroupier = game_->places().getPlaceByIndex(seat)->isFree();
    }
    view->reward(showing.rewardModel, showing.completeCallback);
}

void BankViewMediator::refund(const ChipsRefund& refund) {
    view->refund(refund.refund, game_->metaTable->getPlaceMetaByIndex(refund.index).position,
                 game_->potsModel()->countPots());
}

} // namespace poker::game
