#include "game/hand/ChipCommands.h"

#include "foundation/text/StringUtil.h"
#include "game/view/MetaTable.h"

namespace poker::game {

void CollectBetsCommand::execute() {
    logger->debug("execute");
    game->raise(PokerGameEvent::COLLECT_BETS);
    finishAfter(0.5);
}

void PutGeneralPotsCommand::execute() {
    const Ref<PotList> pots = game->gameState().pots();
    logger->debug("execute: {0}", pots->pots.size());
    Ref<IPutPotsModel> strategy;
    if (animate) {
        strategy = injector->create<PutPotsQueueModel>(game.ref(), game->potsModel());
    } else {
        strategy = injector->create<PutPotsModel>(game.ref(), game->potsModel());
    }
    strategy->run(pots, bind(this, &PutGeneralPotsCommand::finish));
}

void RefundChipsCommand::execute() {
    logger->debug("Refund: {0}", refund.get());
    const List<Text> seats = foundation::StringUtil::split(refund->playerIndexes, ',');
    if (seats.size() != 1) return;
    const int seat = toInt32(Any(seats[0]).number());
    if (!game->places().hasPlace(seat) || game->places().getPlaceByIndex(seat)->isFree()) return;
    // Otherwise the player's win is reported, with these chips in it.
    if (game->potsModel()->countPots() == 0 || !game->isShowRewardCombinationCards()) report(seat);
    game->raise(PokerGameEvent::REFUND_CHIPS, ChipsRefund{seat, refund});
}

void RefundChipsCommand::report(int seat) {
    const Ref<PokerPlayerModel> player = game->players().getPlayerByIndex(seat);
    if (!player) return;
    const auto report = make<ReportModel>();
    report->rewardAmount = refund->amount;
    game->results().addReport(report, *player);
}

void RewardPlayersCommand::execute() {
    RewardQueueModel& rewards = game->rewardPlayerModel();
    logger->debug("execute: {0}", game->potsModel()->countPots());
    onHandGone(*game, this, &RewardPlayersCommand::cancel);
    for (const Ref<PotModel>& pot : game->potsModel()->pots()) {
        if (std::exchange(pot->isRewarded, true)) continue;
        if (const Ref<RewardModel> reward = rewards.getRewardByPlace(pot->currentPlace)) {
            reward->addPot(pot);
        } else {
            rewards.addReward(rewardFor(pot));
        }
    }
    // A server that tells the end twice only adds to what is being paid.
    if (rewards.isRunning()) return finish();
    rewards.run(bind(this, &RewardPlayersCommand::finish));
}

Ref<RewardModel> RewardPlayersCommand::rewardFor(const Ref<PotModel>& pot) const {
    const auto reward = make<RewardModel>();
    reward->addPot(pot);
    for (const int seat : pot->playerIndexes()) {
        const Ref<PokerPlayerModel> player = game->players().getPlayerByIndex(seat);
        if (!player || player->cards().empty()) continue;
        const Point place = game->metaTable ? game->metaTable->getPlaceMetaByIndex(seat).position : Point{};
        reward->addWinner(make<RewardPlayerModel>(player, place));
    }
    return reward;
}

} // namespace poker::game
