#pragma once

#include <random>
#include <string>

#include "poker/Table.h"

namespace poker::server {

// A table whose players do anything that the client could ask for, and more: they come and go, sit out, buy,
// tip, and bet at random. Without clock or broker.
class RandomPlay {
public:
    RandomPlay(const Stakes& stakes, int seats, std::uint64_t seed)
        : table(stakes, seats, seed), random_(seed) {
        for (int i = 0; i < seats + 2; ++i) {
            players_.push_back(make<Player>());
            players_.back()->globalUserId = "player" + std::to_string(i);
            players_.back()->chips() = 1e12; // for ever
        }
    }

    // All that there is, wherever it lies.
    Chips chips() const {
        Chips sum = table.tips() + (table.hand ? table.hand->bank() : 0);
        for (const auto& player : players_)
            sum += static_cast<Chips>(player->chips());
        for (int i = 0; i < table.seatCount(); ++i)
            sum += table.seat(i).stack + table.seat(i).bought;
        return sum;
    }

    void playHand() {
        do {
            comeAndGo();
        } while (!table.canStart());
        table.startHand();
        Hand& hand = *table.hand;
        while (true) {
            while (hand.turn() >= 0) {
                if (const int leaver = below(table.seatCount()); chance(40) && !table.seat(leaver).isFree())
                    table.leave(leaver);
                if (hand.turn() >= 0) hand.act(wish(hand));
            }
            hand.endRound();
            hand.startRound();
            if (hand.round() == Round::SHOWDOWN) break;
        }
        while (hand.turn() >= 0)
            hand.show(chance(2));
        hand.pay();
        table.endHand();
    }

    Table table;

private:
    int below(int count) { return static_cast<int>(random_() % static_cast<unsigned>(count)); }
    bool chance(int oneIn) { return below(oneIn) == 0; }

    Chips wish(const Hand& hand) {
        const auto [call, raise] = hand.choice();
        switch (below(12)) {
            case 0: return -1;
            case 1: return below(static_cast<int>(4 * table.stakes().bigBlind()));
            case 2: return table.largestBuyIn() * 10;
            case 3: return raise;
            case 4: return raise + below(static_cast<int>(hand.bank()));
            default: return call;
        }
    }

    void comeAndGo() {
        const int index = below(table.seatCount());
        const Seat& seat = table.seat(index);
        Player& player = *players_[static_cast<std::size_t>(below(static_cast<int>(players_.size())))];
        if (seat.isFree()) {
            if (table.seatOf(player) >= 0) return;
            table.reserve(index, player);
            const auto range = static_cast<int>(table.largestBuyIn() - table.smallestBuyIn());
            table.sitDown(index, table.smallestBuyIn() + below(range + 1));
        } else if (seat.stack == 0 || chance(50)) {
            table.leave(index);
        } else if (chance(20)) {
            table.setAway(index, !seat.isAway);
        } else if (chance(20) && seat.stack < table.largestBuyIn()) {
            table.buy(index, 1 + below(1000));
        } else if (chance(20)) {
            table.tip(*seat.player);
        }
    }

    std::vector<Ref<Player>> players_;
    std::mt19937_64 random_;
};

} // namespace poker::server
