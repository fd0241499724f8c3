#include <algorithm>
#include <cmath>

#include "Operations.h"
#include "kernel/Error.h"
#include "kernel/Number.h"
#include "tables/CashDealer.h"

namespace poker::server {

Dealer& dealerOf(const Call& call) {
    return call.server.tables->byId(toInt32(call.request.body["gameTableId"].number()));
}

namespace {

// Whole chips; the client's sliders may give parts of one.
Chips chipsOf(const Call& call) {
    constexpr double MOST = 1e15;
    const double amount = call.request.body["amount"].number();
    return std::isnan(amount) ? 0 : static_cast<Chips>(std::floor(std::clamp(amount, -MOST, MOST)));
}

// What the client loads when it opens a table.

Json getCurrentGame(const Call& call) {
    Dealer& dealer = dealerOf(call);
    call.server.tables->look(signedIn(call), dealer);
    return asJson(table::GameContractWrapper{dealer.game()});
}

Json getGamePots(const Call& call) {
    List<table::PotContract> pots = std::vector<table::PotContract>();
    if (const auto game = dealerOf(call).game()) pots = game->pots;
    return asJson(table::PotsContractWrapper{pots});
}

Json getTablePlayers(const Call& call) {
    const Dealer& dealer = dealerOf(call);
    call.server.tables->glance(dealer);
    std::vector<table::PokerPlayerContract> players;
    for (int i = 0; i < dealer.kind.seats; ++i) {
        if (!dealer.table().seat(i).isFree()) players.push_back(dealer.seat(i));
    }
    return asJson(table::PokerPlayersContract{players});
}

// Also finds a player who has got up all-in, and is still played for.
table::PokerPlayerContract seatOf(const Call& call, const char* field) {
    const std::string id = call.request.body[field].text();
    const Player* player = call.server.world.playerByGlobalId(id);
    if (!player) throw Error("nobody is called " + id);
    const Dealer* dealer = call.server.tables->of(*player);
    for (const auto& other : call.server.tables->cash()) {
        if (!dealer && other->table().playedSeatOf(*player) >= 0) dealer = other.get();
    }
    if (!dealer) throw Error(id + " sits at no table");
    return dealer->seat(dealer->table().playedSeatOf(*player), call.player);
}

Json getPlayerByGuid(const Call& call) {
    return asJson(table::UpdatePokerPlayerContract{seatOf(call, "guid")});
}

Json getPlayerCards(const Call& call) {
    return asJson(*seatOf(call, "targetUserId").playerCards);
}

// What the player does there.

Json reservePlayer(const Call& call) {
    dealerOf(call).reserve(toInt32(call.request.body["index"].number()), signedIn(call));
    return Json::object();
}

Json takePlayer(const Call& call) {
    Player& player = signedIn(call);
    Dealer& dealer = dealerOf(call);
    dealer.sitDown(player, chipsOf(call));
    for (const auto& other : call.server.tables->cash()) {
        if (other.get() != &dealer) other->leave(player);
    }
    return Json::object();
}

Json increasePlayerBalance(const Call& call) {
    dealerOf(call).buy(signedIn(call), chipsOf(call));
    return Json::object();
}

Json validateFreePlayer(const Call& call) {
    dealerOf(call).leave(signedIn(call));
    return Json::object();
}

Json movePlayerAway(const Call& call) {
    dealerOf(call).setAway(signedIn(call), true);
    return Json::object();
}

Json makePlayerActive(const Call& call) {
    dealerOf(call).setAway(signedIn(call), false);
    return Json::object();
}

Json doPlayerAction(const Call& call) {
    dealerOf(call).act(signedIn(call), chipsOf(call));
    return Json::object();
}

Json showCards(const Call& call) {
    Player& player = signedIn(call);
    Dealer* dealer = call.server.tables->of(player);
    if (!dealer) throw Error(player.globalUserId + " sits at no table");
    dealer->showCards(player, call.request.body["show"].flag());
    return Json::object();
}

Json giveTipCroupier(const Call& call) {
    dealerOf(call).tip(signedIn(call), call.request.body["tagMessage"].text());
    return Json::object();
}

} // namespace

const std::vector<OperationRow>& seatOperations() {
    static const std::vector<OperationRow> rows{
        {"game_provider", "getCurrentGame", getCurrentGame},
        {"game_provider", "getGamePots", getGamePots},
        {"game_provider", "getTablePlayers", getTablePlayers},
        {"game_provider", "getPlayerByGuid", getPlayerByGuid},
        {"game_provider", "getPlayerCards", getPlayerCards},
        {"game_provider", "reservePlayer", reservePlayer},
        {"game_provider", "takePlayer", takePlayer},
        {"game_provider", "increasePlayerBalance", increasePlayerBalance},
        {"game_provider", "validateFreePlayer", validateFreePlayer},
        {"game_provider", "movePlayerAway", movePlayerAway},
        {"game_provider", "makePlayerActive", makePlayerActive},
        {"game_provider", "doPlayerAction", doPlayerAction},
        {"game_provider", "showCards", showCards},
        {"game_provider", "giveTipCroupier", giveTipCroupier},
    };
    return rows;
}

} // namespace poker::server
