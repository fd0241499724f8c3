#include "table/TableService.h"

#include "connection/providers/GameProvider.h"
#include "table/RoomType.h"

namespace poker::table {

namespace {

void refuse(bool isRefused, const char* message) {
    if (isRefused) throw ArgumentError(message);
}

// Some requests say "any" by saying nothing.
Text noneForAny(const Text& type) {
    return type == PokerType::ANY ? Text() : type;
}

} // namespace

void TableService::getTableByCriteria(const TableCriteria& criteria,
                                      const Responder<TableContractWrapper>& responder, double timeOut) {
    refuse(criteria.pokerType == PokerType::ANY, "poker type is invalid");
    game->getTableByCriteria(criteria.pokerType, criteria.getTableMask(), criteria.amount)
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void TableService::getTables(const Text& pokerType, const Text& gameType, const RoomType& room,
                             const Responder<TablesContract>& responder, double timeOut, int tableCount) {
    refuse(pokerType == PokerType::ANY, "poker type is invalid");
    refuse(gameType == GameType::ANY, "game type is invalid");
    refuse(&room == &RoomType::ALL, "room type is invalid");
    game->getTables(pokerType, gameType, room.value, tableCount)
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void TableService::getTablesByVideo(const Text& pokerType, const Text& gameType, const RoomType& room,
                                    std::int32_t videoType, const Responder<TablesContract>& responder,
                                    double timeOut, int tableCount) {
    refuse(videoType == VideoType::ANY, "Video type is invalid");
    game->getTablesByVideo(noneForAny(pokerType), noneForAny(gameType),
                           &room == &RoomType::ALL ? Text() : room.value, videoType == VideoType::IS_VIDEO,
                           tableCount)
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void TableService::getBudgetTables(const Text& pokerType, const Text& gameType, std::int32_t videoType,
                                   double amount, int tableCount, const Responder<TablesContract>& responder,
                                   double timeOut) {
    game->getBudgetTables(noneForAny(pokerType), noneForAny(gameType), videoType == VideoType::IS_VIDEO,
                          videoType == VideoType::NOT_VIDEO, amount, tableCount)
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void TableService::getTableByGUID(const Text& guid, const Responder<TableContractWrapper>& responder,
                                  double timeOut) {
    game->getTableByGUID(guid).addResponder(responder).timeOut(timeOut).execute();
}

void TableService::getTablesByListGUID(const Text& globalUserIds,
                                       const Responder<player::UsersListTableWrapperContract>& responder,
                                       double timeOut) {
    game->getTablesByListGUID(globalUserIds).addResponder(responder).timeOut(timeOut).execute();
}

void TableService::getTableById(int tableId, const Responder<TableContractWrapper>& responder,
                                double timeOut) {
    game->getTableByTableId(tableId).addResponder(responder).timeOut(timeOut).execute();
}

void TableService::takeActiveTablePlayer(const TableCriteria& criteria,
                                         const Responder<TableContractWrapper>& responder, double timeOut) {
    // To the server, both flags of a pair are a contradiction, and none of them means any.
    const bool anyPlaces = criteria.is5sits() && criteria.is9sits();
    const bool anySpeed = criteria.isNormalType() && criteria.isFastType();
    game->takeActiveTablePlayer(criteria.pokerType, criteria.gameType, -1, criteria.isVideo(),
                                criteria.is5sits() && !anyPlaces, criteria.is9sits() && !anyPlaces,
                                criteria.isNormalType() && !anySpeed, criteria.isFastType() && !anySpeed,
                                criteria.amount, true)
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

void TableService::takeLookLikeTables(const TableCriteria& criteria, int gameTableId, double minDeposit,
                                      double maxDeposit, const Responder<TablesContract>& responder,
                                      double timeOut) {
    game->takeLookLikeTables(criteria.pokerType, criteria.placeType, criteria.isVideo(), gameTableId,
                             minDeposit, maxDeposit)
        .addResponder(responder)
        .timeOut(timeOut)
        .execute();
}

} // namespace poker::table
