#pragma once

#include <random>

#include "tables/Tables.h"

namespace poker::server {

// Somebody who does at a table whatever the client lets people do, at any time: sits down, bets, dawdles,
// goes away, comes back, gets up.
class RandomGuest {
public:
    RandomGuest(World& world, const std::string& name) : player_(world.playerBySocialId("LOCAL", name)) {
        player_.globalUserId = player_.sessionId = player_.replyQueue = name;
        player_.chips() = 1e9;
    }

    Player& player() { return player_; }

    void doSomething(Dealer& dealer) {
        const int seat = dealer.seatOf(player_);
        const Table& table = dealer.table();
        if (seat < 0) {
            const int free = table.freeSeat();
            if (free >= 0 && chance(4) && table.playedSeatOf(player_) < 0) dealer.reserve(free, player_);
        } else if (table.seat(seat).isReserved) {
            if (chance(3)) dealer.sitDown(player_, dealer.kind.buyIn);
        } else if (table.hand && table.hand->turn() == seat && chance(3)) {
            if (table.hand->round() == Round::SHOWDOWN) {
                dealer.showCards(player_, chance(2));
            } else {
                const auto [call, raise] = table.hand->choice();
                dealer.act(player_, chance(4)    ? -1
                                    : chance(10) ? 5 * dealer.kind.buyIn
                                    : chance(4)  ? raise
                                                 : call);
            }
        } else if (table.seat(seat).stack + table.seat(seat).bought == 0) {
            if (!table.seat(seat).playsAway) dealer.buy(player_, dealer.kind.buyIn);
        } else if (chance(200)) {
            dealer.leave(player_);
        } else if (chance(table.seat(seat).isAway ? 10 : 100)) {
            dealer.setAway(player_, !table.seat(seat).isAway);
        }
    }

private:
    bool chance(unsigned oneIn) { return random_() % oneIn == 0; }

    Player& player_;
    std::mt19937 random_{1};
};

} // namespace poker::server
