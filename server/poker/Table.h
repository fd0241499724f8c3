#pragma once

#include <functional>
#include <optional>

#include "Hand.h"

namespace poker::server {

// The seats of one table and the hand that is played there. Chips come from the players' accounts and go back
// to them; whatever a player may not do throws an Error.
class Table {
public:
    Table(const Stakes& stakes, int seats, std::uint64_t seed)
        : stakes_(stakes), seats_(static_cast<std::size_t>(seats)), deck_(seed) {}
    // The hand refers to the seats.
    Table(const Table&) = delete;
    Table& operator=(const Table&) = delete;

    const Stakes& stakes() const { return stakes_; }
    Chips smallestBuyIn() const { return 80 * stakes_.smallBlind; }
    Chips largestBuyIn() const { return 400 * stakes_.smallBlind; }

    int seatCount() const { return static_cast<int>(seats_.size()); }
    const Seat& seat(int index) const { return seats_.at(static_cast<std::size_t>(index)); }
    int seatOf(const Player& player) const; // -1: none
    // Also of who has got up all-in.
    int playedSeatOf(const Player& player) const; // -1: none
    int freeSeat() const;                         // -1: none
    int playerCount() const;

    void reserve(int seat, Player& player);
    // The buy-in for the reserved seat.
    void sitDown(int seat, Chips amount);
    // More chips, never above the largest buy-in; in the middle of a hand they wait for its end.
    void buy(int seat, Chips amount);
    void setAway(int seat, bool isAway);
    // Frees the seat, after the hand if its player is all-in.
    void leave(int seat);
    // The dealer gets a small blind.
    void tip(Player& player);
    Chips tips() const { return tips_; }

    bool canStart() const;
    void startHand();
    // After the winners have been paid.
    void endHand();
    std::optional<Hand> hand;

    // Whose account has changed.
    std::function<void(Player&)> onAccount;

private:
    Seat& at(int index) { return seats_.at(static_cast<std::size_t>(index)); }
    void free(Seat& seat);
    void take(Player& player, Chips amount);
    void give(Player& player, Chips amount);

    Stakes stakes_;
    std::vector<Seat> seats_;
    Deck deck_;
    int lastBigBlind_ = -1;
    Chips tips_ = 0;
};

} // namespace poker::server
