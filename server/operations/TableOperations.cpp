#include <algorithm>
#include <cmath>

#include "Friendships.h"
#include "Operations.h"
#include "kernel/Number.h"
#include "player/user/records/UserTableModel.h"
#include "table/records/TableContracts.h"
#include "tables/CashDealer.h"
#include "tables/Tourney.h"

namespace poker::server {

namespace {

using Wish = std::function<bool(const Dealer&)>;

// A tourney is listed once, however many tables it has.
std::vector<const Dealer*> matching(const Call& call, const Wish& wish) {
    std::vector<const Dealer*> found;
    const auto add = [&](const Dealer* dealer) {
        if (wish(*dealer)) found.push_back(dealer);
    };
    for (const auto& dealer : call.server.tables->cash())
        add(dealer.get());
    for (const auto& tourney : call.server.tables->tourneys())
        add(tourney->dealers().front().get());
    return found;
}

// The tables that suit a player with so many chips, the best ones first: the highest stakes that leave
// something for a bad day, and most company. Those that ask for more are left out.
std::vector<const Dealer*> suitable(const Call& call, double chips, const Wish& wish) {
    std::vector<const Dealer*> found;
    for (const Dealer* dealer : matching(call, wish)) {
        if (static_cast<double>(dealer->kind.buyIn) <= chips) found.push_back(dealer);
    }
    const auto rank = [chips](const Dealer* dealer) {
        const Chips blind = dealer->kind.stakes.smallBlind;
        const bool isModest = 5 * static_cast<double>(dealer->kind.buyIn) <= chips;
        return std::pair(isModest ? blind : -blind, dealer->table().playerCount());
    };
    std::stable_sort(found.begin(), found.end(),
                     [&](const Dealer* a, const Dealer* b) { return rank(a) > rank(b); });
    return found;
}

// Asked for, or not restricted.
bool suits(const Json& wish, const char* value) {
    return wish.isNone() || wish.text() == "ANY" || wish.text() == "ALL" || wish.text() == value;
}
bool suitsKinds(const Json& body, const Dealer& dealer) {
    return suits(body["pokerType"], dealer.kind.pokerType()) &&
           suits(body["gameType"], dealer.kind.gameType()) && suits(body["roomType"], dealer.kind.room);
}
// Two flags of which neither or both mean any.
bool suitsPair(bool wantsFirst, bool wantsSecond, bool isFirst, bool isSecond) {
    return wantsFirst == wantsSecond || (wantsFirst ? isFirst : isSecond);
}

Json one(const Dealer* dealer) {
    table::TableContractWrapper answer;
    if (dealer) answer.table = dealer->contract();
    return asJson(answer);
}

Json several(const Call& call, const std::vector<const Dealer*>& dealers) {
    const double limit = call.request.body["tableCount"].number();
    std::vector<table::TableContract> tables;
    for (const Dealer* dealer : dealers) {
        if (limit > 0 && static_cast<double>(tables.size()) >= limit) break;
        tables.push_back(dealer->contract());
    }
    return asJson(table::TablesContract{std::move(tables)});
}

Json getTables(const Call& call) {
    const Json& body = call.request.body;
    return several(call, matching(call, [&](const Dealer& dealer) { return suitsKinds(body, dealer); }));
}

Json getTablesByVideo(const Call& call) {
    const Json& body = call.request.body;
    return several(call, matching(call, [&](const Dealer& dealer) {
                       return suitsKinds(body, dealer) && dealer.kind.isVideo == body["isVideo"].flag();
                   }));
}

Json getBudgetTables(const Call& call) {
    const Json& body = call.request.body;
    return several(call, suitable(call, body["amount"].number(), [&](const Dealer& dealer) {
                       return suitsKinds(body, dealer) &&
                              suitsPair(body["isVideo"].flag(), body["notVideo"].flag(), dealer.kind.isVideo,
                                        !dealer.kind.isVideo);
                   }));
}

// "tableType" adds up 1 for ordinary tables, 2 fast, 4 video, 8 five seats, 16 nine.
Json getTableByCriteria(const Call& call) {
    const Json& body = call.request.body;
    const int mask = toInt32(body["tableType"].number());
    const auto found = suitable(call, body["amount"].isNone() ? INFINITY : body["amount"].number(),
                                [&](const Dealer& dealer) {
                                    const TableKind& kind = dealer.kind;
                                    return suitsKinds(body, dealer) && !kind.isTourney &&
                                           suitsPair(mask & 1, mask & 2, !kind.isFast, kind.isFast) &&
                                           suitsPair(mask & 8, mask & 16, kind.seats == 5, kind.seats == 9) &&
                                           kind.isVideo == ((mask & 4) != 0);
                                });
    return one(found.empty() ? nullptr : found.front());
}

// Also reserves a seat there: the client then asks for the buy-in.
Json takeActiveTablePlayer(const Call& call) {
    const Json& body = call.request.body;
    Player& player = signedIn(call);
    const auto found =
        suitable(call, std::min(body["amount"].number(), player.chips()), [&](const Dealer& dealer) {
            const TableKind& kind = dealer.kind;
            return suitsKinds(body, dealer) && !kind.isTourney && kind.isVideo == body["isVideo"].flag() &&
                   suitsPair(body["standardTable"].flag(), body["fastTable"].flag(), !kind.isFast,
                             kind.isFast) &&
                   suitsPair(body["fivePlaces"].flag(), body["ninePlaces"].flag(), kind.seats == 5,
                             kind.seats == 9) &&
                   dealer.table().freeSeat() >= 0 && dealer.seatOf(player) < 0;
        });
    if (found.empty()) return one(nullptr);
    Dealer& dealer = call.server.tables->byId(found.front()->kind.id);
    dealer.reserve(dealer.table().freeSeat(), player);
    return one(&dealer);
}

Json takeLookLikeTables(const Call& call) {
    const Json& body = call.request.body;
    const int seats = toInt32(body["placeCount"].number());
    return several(call, matching(call, [&](const Dealer& dealer) {
                       const auto buyIn = static_cast<double>(dealer.kind.buyIn);
                       return suitsKinds(body, dealer) && !dealer.kind.isTourney &&
                              dealer.kind.isVideo == body["isVideo"].flag() &&
                              (seats < 0 || dealer.kind.seats == seats) &&
                              dealer.kind.id != toInt32(body["gameTableId"].number()) &&
                              buyIn >= body["minAmount"].number() && buyIn <= body["maxAmount"].number();
                   }));
}

Json getTableByTableId(const Call& call) {
    return one(&dealerOf(call));
}

// A player who has taken his place at a tourney is found there, whatever other table he sits at.
Json getTableByGUID(const Call& call) {
    const Player* player = call.server.world.playerByGlobalId(call.request.body["guid"].text());
    if (!player) return one(nullptr);
    const Tourney* tourney = call.server.tables->tourneyOf(*player);
    const Dealer* dealer = tourney ? tourney->dealerOf(*player) : nullptr;
    return one(dealer ? dealer : call.server.tables->of(*player));
}

Json getTablesByListGUID(const Call& call) {
    std::vector<player::UserTableModel> places;
    for (const Player* player : listed(call)) {
        if (call.server.tables->of(*player)) places.push_back(call.server.friendships->placeOf(*player));
    }
    return asJson(player::UsersListTableWrapperContract{places});
}

} // namespace

const std::vector<OperationRow>& tableOperations() {
    static const std::vector<OperationRow> rows{
        {"game_provider", "getTables", getTables},
        {"game_provider", "getTablesByVideo", getTablesByVideo},
        {"game_provider", "getBudgetTables", getBudgetTables},
        {"game_provider", "getTableByCriteria", getTableByCriteria},
        {"game_provider", "takeActiveTablePlayer", takeActiveTablePlayer},
        {"game_provider", "takeLookLikeTables", takeLookLikeTables},
        {"game_provider", "getTableByTableId", getTableByTableId},
        {"game_provider", "getTableByGUID", getTableByGUID},
        {"game_provider", "getTablesByListGUID", getTablesByListGUID},
    };
    return rows;
}

} // namespace poker::server
