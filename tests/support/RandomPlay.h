#pragma once

#include <algorithm>
#include <memory>
#include <random>
#include <string>

#include "poker/CashTable.h"
#include "poker/TourneyPlay.h"

namespace poker::server {

// Players who bet at random, and may get up in the middle of a hand. Without clock or broker.
class RandomHands {
public:
    explicit RandomHands(std::uint64_t seed) : random_(seed) {}

    // What somebody has lost, in any hand, beyond what the others had to lose against it.
    Chips lostToNobody = 0;

protected:
    int below(int count) { return static_cast<int>(random_() % static_cast<unsigned>(count)); }
    bool chance(int oneIn) { return below(oneIn) == 0; }

    // Up to the payment.
    template <class Leave>
    void playHand(Table& table, Leave leave) {
        table.startHand();
        Hand& hand = *table.hand;
        while (true) {
            while (hand.turn() >= 0) {
                while (chance(30)) {
                    if (const int leaver = below(table.seatCount()); !table.seat(leaver).isFree())
                        leave(leaver);
                }
                if (hand.turn() >= 0) hand.act(wish(hand));
            }
            table.endRound();
            hand.startRound();
            if (hand.round() == Round::SHOWDOWN) break;
        }
        while (hand.turn() >= 0)
            hand.show(chance(2));
        for (int i = 0; i < table.seatCount(); ++i)
            lostToNobody = std::max(lostToNobody, hand.place(i).paid - mostAgainst(hand, i));
        hand.pay();
    }

    static Chips chipsOf(const Table& table) {
        Chips sum = table.hand ? table.hand->bank() : 0;
        for (int i = 0; i < table.seatCount(); ++i)
            sum += table.seat(i).stack + table.seat(i).bought;
        return sum;
    }

private:
    Chips mostAgainst(const Hand& hand, int seat) const {
        Chips most = 0;
        for (int i = 0; i < MOST_SEATS; ++i) {
            const Hand::Place& other = hand.place(i);
            if (i != seat) most = std::max(most, other.paid + (other.isIn() ? hand.stackOf(i) : 0));
        }
        return most;
    }

    Chips wish(const Hand& hand) {
        const auto [call, raise] = hand.choice();
        switch (below(12)) {
            case 0: return -1;
            case 1: return below(static_cast<int>(4 * hand.stakes().bigBlind()));
            case 2: return 4000 * hand.stakes().smallBlind;
            case 3: return raise;
            case 4: return raise + below(static_cast<int>(hand.bank()));
            default: return call;
        }
    }

    std::mt19937_64 random_;
};

// A table whose players do anything that the client could ask for, and more: they come and go, sit out, buy,
// tip, and bet at random.
class RandomPlay : RandomHands {
public:
    RandomPlay(const Stakes& stakes, int seats, std::uint64_t seed)
        : RandomHands(seed), table(stakes, seats, seed) {
        for (int i = 0; i < seats + 2; ++i) {
            players_.push_back(make<Player>());
            players_.back()->globalUserId = "player" + std::to_string(i);
            players_.back()->chips() = 1e12; // for ever
        }
    }

    // All that there is, wherever it lies.
    Chips chips() const {
        Chips sum = table.tips() + chipsOf(table);
        for (const auto& player : players_)
            sum += static_cast<Chips>(player->chips());
        return sum;
    }

    void playHand() {
        do {
            comeAndGo();
        } while (!table.canStart());
        RandomHands::playHand(table, [this](int seat) { table.leave(seat); });
        table.endHand();
    }

    using RandomHands::lostToNobody;
    CashTable table;

private:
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
};

// A tourney from the first hand to the last. Its tables take turns, and some players are away or give up.
class RandomTourney : RandomHands {
public:
    RandomTourney(const Stakes& stakes, int seats, int tables, int finalists, std::uint64_t seed)
        : RandomHands(seed), smallBlind_(stakes.smallBlind) {
        std::vector<TourneyTable*> all;
        for (int i = 0; i < tables; ++i) {
            tables_.push_back(
                std::make_unique<TourneyTable>(stakes, seats, seed + static_cast<std::uint64_t>(i)));
            all.push_back(tables_.back().get());
        }
        play_.emplace(all, finalists);
        for (int i = 0; i < seats * tables; ++i) {
            players_.push_back(make<Player>());
            play_->sitDown(*players_.back(), 100 * stakes.smallBlind);
        }
    }

    // All that there is.
    Chips chips() const {
        Chips sum = 0;
        for (const auto& table : tables_)
            sum += chipsOf(*table) + table->forfeited();
        return sum;
    }

    bool isOver() const { return play_->isOver() && !play_->isHandOn(); }

    // A hand at one table, while another may still have one to pay.
    void playHand() {
        const int next = below(static_cast<int>(tables_.size()));
        TourneyTable& table = *tables_[static_cast<std::size_t>(next)];
        if (table.hand) {
            for (const auto& finish : play_->endHand(next))
                places.push_back(finish.place);
        } else if (!play_->isOver() && table.canStart()) {
            table.setSmallBlind(smallBlind_ * (1 + ++hands_ / 20));
            table.setAway(below(table.seatCount()), chance(2));
            RandomHands::playHand(table, [&](int seat) {
                if (table.seat(seat).isLeaving || !chance(10)) return;
                places.push_back(play_->playersLeft());
                table.leave(seat);
            });
        }
        if (!play_->isOver()) play_->balance();
    }

    void end() {
        for (const auto& finish : play_->end())
            places.push_back(finish.place);
    }
    using RandomHands::lostToNobody;
    std::vector<int> places; // as they were decided
    const TourneyTable& table(int index) const { return *tables_[static_cast<std::size_t>(index)]; }

private:
    Chips smallBlind_;
    int hands_ = 0;
    std::vector<std::unique_ptr<TourneyTable>> tables_;
    std::vector<Ref<Player>> players_;
    std::optional<TourneyPlay> play_;
};

} // namespace poker::server
