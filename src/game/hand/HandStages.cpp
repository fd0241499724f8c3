#include "game/hand/HandStages.h"

#include <algorithm>
#include <cmath>

#include "game/flow/ReBuyCommand.h"
#include "game/flow/TourneyLoading.h"
#include "game/hand/CardCommands.h"
#include "game/hand/CheckCorrectPublishStream.h"
#include "game/hand/ChipCommands.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserProfileModel.h"
#include "table/TourneyKinds.h"
#include "table/TourneyTableModel.h"

namespace poker::game {

namespace {

class ClearBeforeStartGameCommand final : public Command {
public:
    void execute() override { game->clearBeforeGame(); }

private:
    Inject<PokerGameModel> game;
};

class ClearGameCommand final : public Command {
public:
    void execute() override { game->clearAfterGame(); }

private:
    Inject<PokerGameModel> game;
};

} // namespace

void UpdateGameDealerCommand::execute() {
    const int dealer = game->gameState().dealerIndex();
    logger->debug("execute, dealerIndex: {0}", dealer);
    game->places().updateDealer(dealer);
}

Ref<PokerGameModel> HandStageCommand::gameOf(const Any& data) {
    const auto* completion = data.find<RoundCompletion>();
    return completion ? completion->pokerGameModel : data.object<PokerGameModel>();
}

bool HandStageCommand::begin() {
    if (!SequenceMacro::begin()) return false;
    const std::vector<Any> hand{game->gameState().id(), game->table().id(), game->gameState().currentRound()};
    logger->debug("execute, gameId: {0}, tableId: {1}, round: {2}", hand[0], hand[1], hand[2]);
    registerCompleteCallback(bind(this, [this, hand] {
        logger->debug("complete, gameId: {0}, tableId: {1}, round: {2}", hand[0], hand[1], hand[2]);
        onShown();
    }));
    onHandGone(*game, this, &HandStageCommand::onGone);
    return true;
}

void HandStageCommand::onGone() {
    if (game->isGameValid() && std::exchange(clearsTheHand, false)) return;
    cancel();
}

void GameStartCommand::prepare() {
    clearsTheHand = true;
    step<ClearBeforeStartGameCommand>();
    step<UpdateGameDealerCommand>();
    step<GetMePlayerCardsCommand>().withGuards(
        [this] { return game->mePokerPlayer() && game->isMePokerPlayerHasInvalidCardsModel(); });
    step<DistributePocketCardsCommand>();
    step<ShowComboCommand>().withGuards([this] { return game->mePokerPlayerIsParticipant(); });
    if (!game->table().isTourney()) return;
    step<GetTourneyBlindsCommand>();
    step<GetTimeStartTourneyCommand>().withGuards(
        [this] { return std::isnan(game->tourney().startDateTime()); });
}

void GameStartCommand::execute() {
    if (game->table().isTourney()) game->tourney().setStatus(table::TourneyStatus::TOURNEY_STARTED);
}

void RoundStartCommand::prepare() {
    step<PutBoardCardsCommand>(payload(true).withName("animate")).withGuards([this] {
        return game->updateCardsRequired();
    });
    step<ShowComboCommand>().withGuards([this] { return game->mePokerPlayerIsParticipant(); });
}

void RoundCompleteCommand::prepare() {
    const auto& completion = event->data.get<RoundCompletion>();
    step<CollectBetsCommand>().withGuards(
        [this] { return game->isCollectBetsAvailable() || game->players().players().size() == 1; });
    step<PutGeneralPotsCommand>(payload(true).withName("animate")).withGuards([this, pots = completion.pots] {
        return isAnyPotNew(*pots);
    });
    if (completion.refund) step<RefundChipsCommand>(*completion.refund);
}

bool RoundCompleteCommand::isAnyPotNew(const PotList& pots) const {
    const PotsModel& held = *game->potsModel();
    return std::any_of(pots.pots.begin(), pots.pots.end(), [&held](const table::PotContract& pot) {
        return !held.hasPotById(pot.id) || held.updateNeeded(pot);
    });
}

void FinishGameCommand::prepare() {
    step<RewardPlayersCommand>().withGuards([this] { return game->potsModel()->countPots() > 0; });
    step<RefundCardsCommand>();
}

void EndGameCommand::prepare() {
    clearsTheHand = true;
    step<ClearGameCommand>();
    step<CheckCorrectPublishStream>().withGuards(
        [this] { return game->mePokerPlayerIsSitting() && !game->table().isTourney(); });
}

void EndGameCommand::onShown() {
    if (!game->mePokerPlayerIsSitting()) return;
    if (!game->table().isTourney()) commands->run<ReBuyCommand>(game);
    user->profile().getUserStatistics(false);
}

} // namespace poker::game
