#include "game/GameService.h"

#include "chat/ITableChat.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/MediaProvider.h"
#include "foundation/records/VideoBanContracts.h"
#include "table/GameProviderService.h"
#include "user/UserService.h"
#include "video/IVideoBanNotice.h"

namespace poker::game {

using connection::GameProvider;

void GameService::addHandListeners(PokerGameModel& game) {
    const auto provider = injector->get<GameProvider>();
    provider->gameUpdateListener(game.table().id())
        .addResultHandler<GameContractWrapper>(bind(&game, &PokerGameModel::onGameUpdate))
        .execute();
    provider->chipsTipListener()
        .addResultHandler<TipsChipsDealerContract>(bind(&game, &PokerGameModel::onTipsChipsPlayer))
        .execute();
}

void GameService::addPlayersListeners(PokerGameModel& game) {
    const auto provider = injector->get<GameProvider>();
    provider->gamePlayerUpdateListener(game.table().id())
        .addResultHandler<UpdatePokerPlayerContract>(bind(&game, &PokerGameModel::onPlayerUpdate))
        .execute();
    provider->gamePlayerCardsUpdateListener()
        .addResultHandler<UpdatePokerPlayerCardContract>(bind(&game, &PokerGameModel::onPlayerCardsUpdate))
        .execute();
    injector->get<connection::MediaProvider>()
        ->onPlayerVideoBanned()
        .addResultHandler<foundation::GamePlayerVideoBannedContract>(
            bind(this, &GameService::onGamePlayerVideoBanned))
        .execute();
}

void GameService::onGamePlayerVideoBanned(const foundation::GamePlayerVideoBannedContract* contract) {
    logger->debug("onGamePlayerVideoBanned: {0}", contract ? Any(*contract) : Any());
    if (!contract || !videoBans) return;
    if (!injector->get<user::UserService>()->isApplicationGlobalUserId(contract->globalUserId))
        videoBans->onPlayerBanned(contract->globalUserId);
}

void GameService::removeGameListeners(PokerGameModel& game) {
    if (!game.hasTable()) return;
    const auto provider = injector->get<GameProvider>();
    const int tableId = game.table().id();
    provider->gameUpdateListener(tableId).removeResultHandler<GameContractWrapper>(
        bind(&game, &PokerGameModel::onGameUpdate));
    provider->gamePlayerUpdateListener(tableId).removeResultHandler<UpdatePokerPlayerContract>(
        bind(&game, &PokerGameModel::onPlayerUpdate));
    provider->gamePlayerCardsUpdateListener().removeResultHandler<UpdatePokerPlayerCardContract>(
        bind(&game, &PokerGameModel::onPlayerCardsUpdate));
    provider->chipsTipListener().removeResultHandler<TipsChipsDealerContract>(
        bind(&game, &PokerGameModel::onTipsChipsPlayer));
}

void GameService::unSubscribeOnGameTopic(int gameTableId) {
    injector->get<GameProvider>()->unSubscribeOnGameTopic(gameTableId).execute();
    if (chat) chat->unSubscribe(gameTableId);
}

} // namespace poker::game
