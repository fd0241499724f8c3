#include "game/GameService.h"

#include "chat/ITableChat.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/MediaProvider.h"
#include "player/user/UserService.h"
#include "table/GameProviderService.h"
#include "tourney/TourneyService.h"
#include "video/IVideoBanNotice.h"
#include "video/records/VideoBanContracts.h"

namespace poker::game {

void GameService::addTourneyListeners(PokerGameModel& game) {
    if (game.table().isTourney()) {
        tourneys->subscribeOnTourneyStatusTopic();
        tourneys->addSnGTourneyGameUpdateListeners(game.table().id(), game);
    }
    tourneys->addGameNotificationHandler();
}

void GameService::addHandListeners(PokerGameModel& game) {
    provider->gameUpdateListener(game.table().id())
        .addResultHandler(bind(&game, &PokerGameModel::onGameUpdate))
        .execute();
    provider->chipsTipListener().addResultHandler(bind(&game, &PokerGameModel::onTipsChipsPlayer)).execute();
}

void GameService::addPlayersListeners(PokerGameModel& game) {
    provider->gamePlayerUpdateListener(game.table().id())
        .addResultHandler(bind(&game, &PokerGameModel::onPlayerUpdate))
        .execute();
    provider->gamePlayerCardsUpdateListener()
        .addResultHandler(bind(&game, &PokerGameModel::onPlayerCardsUpdate))
        .execute();
    media->onPlayerVideoBanned()
        .addResultHandler(bind(this, &GameService::onGamePlayerVideoBanned))
        .execute();
}

void GameService::onGamePlayerVideoBanned(const video::GamePlayerVideoBannedContract* contract) {
    logger->debug("onGamePlayerVideoBanned: {0}", contract ? Any(*contract) : Any());
    if (!contract) return;
    if (!users->isApplicationGlobalUserId(contract->globalUserId))
        videoBans->onPlayerBanned(contract->globalUserId);
}

void GameService::removeGameListeners(PokerGameModel& game) {
    if (!game.hasTable()) return;
    const int tableId = game.table().id();
    provider->gameUpdateListener(tableId).removeResultHandler(bind(&game, &PokerGameModel::onGameUpdate));
    provider->gamePlayerUpdateListener(tableId).removeResultHandler(
        bind(&game, &PokerGameModel::onPlayerUpdate));
    provider->gamePlayerCardsUpdateListener().removeResultHandler(
        bind(&game, &PokerGameModel::onPlayerCardsUpdate));
    provider->chipsTipListener().removeResultHandler(bind(&game, &PokerGameModel::onTipsChipsPlayer));
    if (game.table().isTourney()) tourneys->unSubscribeOnTourneyGameUpdate(tableId, game);
}

void GameService::unSubscribeOnGameTopic(int gameTableId) {
    provider->unSubscribeOnGameTopic(gameTableId).execute();
    chat->unSubscribe(gameTableId);
}

} // namespace poker::game
