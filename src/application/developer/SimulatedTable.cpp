#include "application/developer/SimulatedTable.h"

#include <numeric>

#include "connection/providers/GameProvider.h"
#include "foundation/utils/Random.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/flow/EntryGamePointData.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserVIPModel.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "table/TableKinds.h"
#include "table/records/GameContracts.h"
#include "table/records/TableContracts.h"

namespace poker::application {

using foundation::Random;
using table::EnterGameEvent;

namespace {

constexpr int HAND_ID = 10;
const std::string TOPIC = "GameTable_" + std::to_string(SimulatedTable::ID);

class Deck {
public:
    Deck() {
        std::iota(cards_.begin(), cards_.end(), 0);
        Random::shuffle(cards_);
    }
    std::string draw(int count) {
        std::string cards;
        for (; count > 0; --count)
            cards += (cards.empty() ? "" : ",") + std::to_string(cards_[next_++]);
        return cards;
    }

private:
    std::vector<int> cards_ = std::vector<int>(52);
    std::size_t next_ = 0;
};

} // namespace

Promise<Ref<game::PokerGameModel>> SimulatedTable::open(const SimulateGameVO& game) {
    if (!server_) {
        server_ = provider->clientFactory;
        provider->clientFactory = [self = Weak<SimulatedTable>(this),
                                   server = server_]() -> Ref<connection::IProviderClient> {
            if (SimulatedTable* table = self.get()) return Ref<connection::IProviderClient>(table);
            return server();
        };
    }
    user->vip().isVIP.set(game.isVIP);
    deal(game);
    const auto entry = make<EnterGameEvent::GameDeferred>();
    bus->raise(EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withTableID(ID),
               Ref<game::EntryGamePointData>(), entry);
    return entry->promise().then(bind(this, &SimulatedTable::markDealers));
}

void SimulatedTable::deal(const SimulateGameVO& game) {
    constexpr int SHOW = 5, ACTIVE = 4; // what the player has done, and his status
    const int pocket = game.pokerType == table::PokerType::HOLDEM ? 2 : 4;
    Deck deck;
    table::GameContract hand{.id = HAND_ID,
                             .gameTableId = ID,
                             .gameType = table::GameType::REGULAR,
                             .cards = deck.draw(5),
                             .activeIndex = -1,
                             .currentRound = "SHOWDOWN",
                             .dealerIndex = 0};
    table::PokerPlayersContract players;
    std::vector<table::PotContract> pots;
    std::vector<table::PokerPlayerContract> seats;
    for (int i = 0; i < game.placeType; ++i) {
        pots.push_back({.id = static_cast<double>(i), .gameId = HAND_ID, .amount = game.potAmount});
        seats.push_back({.guid = Random::getString(),
                         .gameTableId = ID,
                         .balance = static_cast<double>(Random::getInt(0)),
                         .action = SHOW,
                         .status = ACTIVE,
                         .bet = game.betAmount,
                         .index = static_cast<std::uint32_t>(i),
                         .playerCards = cards::CardContract{.values = deck.draw(pocket),
                                                            .count = static_cast<std::uint32_t>(pocket)}});
    }
    hand.pots = pots;
    players.players = seats;
    const table::TableContract made{.id = ID,
                                    .minBlind = 5,
                                    .minDeposit = 400,
                                    .pokerType = game.pokerType,
                                    .gameType = table::GameType::REGULAR,
                                    .fast = true,
                                    .video = game.isVideo,
                                    .usersCount = game.placeType,
                                    .placesCount = game.placeType,
                                    .name = game.tableName};
    answers_ = {{"getTableByTableId", toJson(table::TableContractWrapper{made})},
                {"getCurrentGame", toJson(table::GameContractWrapper{hand})},
                {"getTablePlayers", toJson(players)}};
}

void SimulatedTable::markDealers() {
    const Ref<game::PokerGameModel> game = current->get();
    if (!game || game->table().id() != ID) return;
    for (int i = 0; i < game->places().placesCount(); ++i)
        game->places().getPlaceByIndex(i)->setDealer(true);
}

void SimulatedTable::send(const Ref<connection::Request>& request) {
    if (toInt32(request->message()["gameTableId"].number()) != ID) return server_()->send(request);
    const std::string method(request->headers().getHeaders()["method_name"].text());
    const auto known = answers_.find(method);
    const std::string body = known == answers_.end() ? "{}" : known->second;
    Loop::current().post(bind(this, [this, id = request->correlationID(), body] {
        provider->onMessage({.headers = Json::object({{"status", "ok"}}), .correlationId = id}, body, {});
    }));
}

void SimulatedTable::subscribe(const Ref<connection::TopicOperation>& topic) {
    topic->destination() == TOPIC ? topic->onComplete() : server_()->subscribe(topic);
}
void SimulatedTable::unSubscribe(const Ref<connection::TopicOperation>& topic) {
    topic->destination() == TOPIC ? topic->onComplete() : server_()->unSubscribe(topic);
}
bool SimulatedTable::isConnected() const {
    const auto client = server_();
    return client && client->isConnected();
}
connection::SendHeaders SimulatedTable::sendHeaders() const {
    return server_()->sendHeaders();
}

} // namespace poker::application
