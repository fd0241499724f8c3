#pragma once

#include <map>

#include "connection/messaging/Responder.h"
#include "mvc/Injector.h"
#include "table/records/GameContracts.h"
#include "table/records/TableContracts.h"
#include "table/records/TourneyContracts.h"

namespace poker::connection {
class GameProvider;
}

namespace poker::table {

class RoomType;

// What concerns one table, and the news of the table lists. Time-outs are in seconds.
class GameProviderService final : public Object {
public:
    template <class T = Json>
    using Responder = connection::Responder<T>;

    // The hand in play.
    void getCurrentGame(int gameTableId, const Responder<GameContractWrapper>& responder, double timeOut);
    void getTablePlayers(int gameTableId, const Responder<PokerPlayersContract>& responder, double timeOut);
    void getGamePots(int gameTableId, const Responder<PotsContractWrapper>& responder, double timeOut);

    // Sit-and-go tourneys.
    void takePlaceSitNGo(int gameTableId, const Responder<>& responder, double timeOut);
    void getTourneyBlinds(int gameTableId, const Responder<TourneyBlindsContract>& responder, double timeOut);
    void registerSnG(int gameTableId, const Responder<RegisterTourneyContract>& responder, double timeOut);
    void deregisterSnG(int gameTableId, const Responder<>& responder, double timeOut);
    void getSnGTourneyPlayers(int gameTableId, const Responder<PlayersTourneyContract>& responder,
                              double timeOut);
    void getSnGTourneyTables(int gameTableId, const Responder<TablesContract>& responder, double timeOut);
    void getTimeStartTourney(int gameTableId, const Responder<TourneyStartDateContract>& responder,
                             double timeOut);

    // Changed tables: of one room, once its topic is subscribed, or of all subscribed ones.
    using TableHandler = Callback<const TableContractWrapper*>;
    void addRoomTablesUpdateListener(const TableHandler& handler, const Text& pokerType, const Text& gameType,
                                     const RoomType& room);
    void removeRoomTablesUpdateListener(const TableHandler& handler, const Text& pokerType,
                                        const Text& gameType, const RoomType& room);
    void addAllTablesUpdateHandler(const TableHandler& handler);
    void removeAllTablesUpdateHandler(const TableHandler& handler);

    void subscribeOnGameTopic(int gameTableId, const Callback<>& onSubscribed,
                              const Callback<const connection::OperationError&>& onError);
    // A topic ends with its last user.
    void subscribeOnRoomUpdate(const Text& pokerType, const Text& gameType, const RoomType& room);
    void unSubscribeOnRoomUpdate(const Text& pokerType, const Text& gameType, const RoomType& room);

private:
    Inject<connection::GameProvider> provider;
    std::map<std::string, int> roomUsers_; // by topic
};

} // namespace poker::table
