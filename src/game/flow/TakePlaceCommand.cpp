#include "game/flow/TakePlaceCommand.h"

#include "foundation/locale/ILocaleUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "game/PlayerActionService.h"
#include "game/flow/BuyInQuestion.h"
#include "game/flow/CurrentGame.h"
#include "game/flow/Endings.h"
#include "game/flow/Interruption.h"
#include "popup/IPromptManager.h"
#include "tourney/TourneyComingGuards.h"
#include "video/CameraService.h"

namespace poker::game {

using popup::PromptIcon;
using tourney::TakePlaceIsTourneyComingGuard;

bool NeedCameraGuard::approve() const {
    const Ref<PokerGameModel> game = current->get();
    if (!game || !game->table().video() || camera->isCameraAvailable()) return true;
    logger->fatal("CameraService not available, error: {0}", camera->text());
    const bool isApplication = foundation::SystemUtil::isAppRuntime();
    prompts->showPrompt(
        locale->getPhrase(isApplication ? "Errors.errorMsgNoCamera" : "Errors.errorMsgNoWebCamera"),
        PromptIcon::WARNING);
    return false;
}

void ReservePlaceCommand::executeInternal() {
    actions->reservePlayer(place->placeIndex, place->pokerGameModel->table().id(), responder());
}

void BuyInCommand::execute() {
    question->ask({}, bind(this, [this](double amount) {
                      logger->debug("complete, buyIn: {0}", amount);
                      payload->buyInAmount = amount;
                      dispatchComplete(true);
                  }));
}
void BuyInCommand::cancel() {
    AsyncCommand::cancel();
    question->withdraw();
}

void TakePlayerCommand::executeInternal() {
    if (!(payload->buyInAmount > 0))
        throw Error("BuyIn amount is invalid: " + Any(payload->buyInAmount).text());
    actions->takePlayer(tableId, payload->buyInAmount, responder());
}

void FreePlayerCommand::executeInternal() {
    actions->freePlayer(tableId, responder());
}

void TakePlaceCommand::prepare() {
    place_ = *asked;
    PokerGameModel& game = *place_.pokerGameModel;
    if (!game.places().hasPlace(place_.placeIndex))
        throw Error("Place index is not valid: " + std::to_string(place_.placeIndex));
    if (!place_.takePlacePayload) place_.takePlacePayload = make<TakePlacePayload>();
    const int tableId = game.table().id();
    const auto isChosen = [buyIn = place_.takePlacePayload] { return buyIn->buyInAmount > 0; };

    add<BuyInCommand>().withPayloads(place_.takePlacePayload).withGuards([buyIn = place_.takePlacePayload] {
        return buyIn->buyInAmount == 0;
    });
    // The first reservation may have failed, or ended while the player was thinking.
    add<ReservePlaceCommand>()
        .withPayloads(place_)
        .withGuards(isChosen,
                    [place = place_] {
                        return place.pokerGameModel->places().getPlaceByIndex(place.placeIndex)->isFree();
                    })
        .withGuards<TakePlaceIsTourneyComingGuard>();
    add<TakePlayerCommand>()
        .withPayloads(place_.takePlacePayload, tableId)
        .withGuards(isChosen,
                    [game = place_.pokerGameModel] {
                        const auto& me = game->mePokerPlayer();
                        return me && me->status() == PokerPlayerStatus::RESERVED;
                    })
        .withGuards<TakePlaceIsTourneyComingGuard>();
    add<FreePlayerCommand>().withPayloads(tableId).withGuards([isChosen] { return !isChosen(); });
}

void TakePlaceCommand::execute() {
    logger->debug("execute, index: {0}, tableId: {1}", place_.placeIndex,
                  place_.pokerGameModel->table().id());
    place_.pokerGameModel->hasGotUp = false;
    endWithTable(*this, *place_.pokerGameModel);
    onSessionBreak(*bus, this, [this] {
        interruption->isSittingDown = place_.takePlacePayload->buyInAmount > 0;
        cancel();
    });
    registerCompleteCallback(bind(this, &TakePlaceCommand::onEnd));
    commands->run<ReservePlaceCommand>(place_); // while he chooses his buy-in
}

void TakePlaceCommand::onEnd() {
    PokerGameModel& game = *place_.pokerGameModel;
    logger->debug("complete: {0}", place_.takePlacePayload->buyInAmount);
    endSubscriptions();
    report();
    game.delayReBuyAmount = 0;
    if (!game.mePokerPlayer()) actions->freePlayer(game.table().id());
}

void TakePlaceCommand::report() const {
    if (!(place_.takePlacePayload->buyInAmount > 0)) return;
    const PokerGameModel& game = *place_.pokerGameModel;
    const auto player = game.places().getPlaceByIndex(place_.placeIndex)->pokerPlayerModel();
    const bool isMine = player && player == game.mePokerPlayer();
    // The seat stays reserved for a while when the buy-in is refused.
    if (isMine && !(place_.takePlacePayload->isRefused && player->status() == PokerPlayerStatus::RESERVED))
        return;
    prompts->showPrompt(
        locale->getPhrase(player && !isMine ? "Errors.errorBusyPlace" : "Errors.errorTakePlace"),
        PromptIcon::ERROR);
}

} // namespace poker::game
