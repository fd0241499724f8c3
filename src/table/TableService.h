#pragma once

#include "connection/messaging/Responder.h"
#include "mvc/Injector.h"
#include "player/user/records/UserTableModel.h"
#include "table/TableCriteria.h"
#include "table/records/TableContracts.h"

namespace poker::connection {
class GameProvider;
}

namespace poker::table {

class RoomType;

// Finds tables. Time-outs are in seconds; a table count of 0 leaves it to the server.
class TableService final : public Object {
public:
    template <class T>
    using Responder = connection::Responder<T>;

    // Throws an ArgumentError for criteria of any poker type.
    void getTableByCriteria(const TableCriteria& criteria, const Responder<TableContractWrapper>& responder,
                            double timeOut);
    // Throws an ArgumentError when a type or the room is any.
    void getTables(const Text& pokerType, const Text& gameType, const RoomType& room,
                   const Responder<TablesContract>& responder, double timeOut, int tableCount = 0);
    // Throws an ArgumentError unless the video type is said.
    void getTablesByVideo(const Text& pokerType, const Text& gameType, const RoomType& room,
                          std::int32_t videoType, const Responder<TablesContract>& responder, double timeOut,
                          int tableCount = 0);
    // Tables where this many chips are enough.
    void getBudgetTables(const Text& pokerType, const Text& gameType, std::int32_t videoType, double amount,
                         int tableCount, const Responder<TablesContract>& responder, double timeOut);
    // Where the user sits.
    void getTableByGUID(const Text& guid, const Responder<TableContractWrapper>& responder, double timeOut);
    // Where friends sit; their ids are joined with commas.
    void getTablesByListGUID(const Text& globalUserIds,
                             const Responder<player::UsersListTableWrapperContract>& responder,
                             double timeOut);
    void getTableById(int tableId, const Responder<TableContractWrapper>& responder, double timeOut);
    // The server seats the player.
    void takeActiveTablePlayer(const TableCriteria& criteria,
                               const Responder<TableContractWrapper>& responder, double timeOut);
    // Others than that table, which ask for a deposit in the range.
    void takeLookLikeTables(const TableCriteria& criteria, int gameTableId, double minDeposit,
                            double maxDeposit, const Responder<TablesContract>& responder, double timeOut);

private:
    Inject<connection::GameProvider> game;
};

} // namespace poker::table
