#include "table/GameProviderService.h"

#include "connection/providers/GameProvider.h"
#include "table/RoomType.h"

namespace poker::table {

void GameProviderService::takePlaceSitNGo(int gameTableId, const Responder<>& responder, double timeOut) {
    game->takePlaceSitNGo(static_cast<unsigned>(gameTableId))
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void GameProviderService::getTourneyBlinds(int gameTableId,
                                           const Responder<tourney::TourneyBlindsContract>& responder,
                                           double timeOut) {
    game->getTourneyBlinds(gameTableId).addResponder(responder).timeOut(timeOut).execute();
}

void GameProviderService::registerSnG(int gameTableId,
                                      const Responder<tourney::RegisterTourneyContract>& responder,
                                      double timeOut) {
    game->registerSitNGo(gameTableId).addResponder(responder).timeOut(timeOut).execute();
}

void GameProviderService::deregisterSnG(int gameTableId, const Responder<>& responder, double timeOut) {
    game->deregisterSitNGo(gameTableId).addResponder(responder).timeOut(timeOut).execute();
}

void GameProviderService::getSnGTourneyPlayers(int gameTableId,
                                               const Responder<tourney::PlayersTourneyContract>& responder,
                                               double timeOut) {
    game->getTourneyPlayers(gameTableId).addResponder(responder).timeOut(timeOut).execute();
}

void GameProviderService::getSnGTourneyTables(int gameTableId, const Responder<TablesContract>& responder,
                                              double timeOut) {
    game->getTourneyTables(gameTableId).addResponder(responder).timeOut(timeOut).execute();
}

void GameProviderService::getTimeStartTourney(int gameTableId,
                                              const Responder<tourney::TourneyStartDateContract>& responder,
                                              double timeOut) {
    game->getTimeStartTourney(gameTableId).addResponder(responder).timeOut(timeOut).execute();
}

void GameProviderService::addRoomTablesUpdateListener(const TableHandler& handler, const Text& pokerType,
                                                      const Text& gameType, const RoomType& room) {
    game->roomTablesUpdateListener(pokerType, gameType, room.value).addResultHandler(handler).execute();
}
void GameProviderService::removeRoomTablesUpdateListener(const TableHandler& handler, const Text& pokerType,
                                                         const Text& gameType, const RoomType& room) {
    game->roomTablesUpdateListener(pokerType, gameType, room.value).removeResultHandler(handler);
}

void GameProviderService::addAllTablesUpdateHandler(const TableHandler& handler) {
    game->globalTablesUpdateListener().addResultHandler(handler).execute();
}
void GameProviderService::removeAllTablesUpdateHandler(const TableHandler& handler) {
    game->globalTablesUpdateListener().removeResultHandler(handler);
}

void GameProviderService::subscribeOnGameTopic(int gameTableId, const Callback<>& onSubscribed,
                                               const Callback<const connection::OperationError&>& onError) {
    game->subscribeOnGameTableTopic(gameTableId)
        .addResultHandler(onSubscribed)
        .addErrorHandler(onError)
        .execute();
}

void GameProviderService::subscribeOnRoomUpdate(const Text& pokerType, const Text& gameType,
                                                const RoomType& room) {
    game->subscribeOnRoomUpdate(pokerType, gameType, room.value).execute();
}
void GameProviderService::unSubscribeOnRoomUpdate(const Text& pokerType, const Text& gameType,
                                                  const RoomType& room) {
    game->unSubscribeOnRoomUpdate(pokerType, gameType, room.value).execute();
}

} // namespace poker::table
