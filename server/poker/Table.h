#pragma once

#include <functional>
#include <optional>

#include "Hand.h"

namespace poker::server {

// The seats of one table and the hand that is played there. How somebody gets a seat, and what his chips are
// worth, is the matter of the game: CashTable, TourneyTable. Whatever a player may not do throws an Error.
class Table {
public:
    Table(const Stakes& stakes, int seats, std::uint64_t seed)
        : stakes_(stakes), seats_(static_cast<std::size_t>(seats)), deck_(seed) {}
    virtual ~Table() = default;
    // The hand refers to the seats.
    Table(const Table&) = delete;
    Table& operator=(const Table&) = delete;

    const Stakes& stakes() const { return stakes_; }
    int seatCount() const { return static_cast<int>(seats_.size()); }
    const Seat& seat(int index) const { return seats_.at(static_cast<std::size_t>(index)); }
    int seatOf(const Player& player) const; // -1: none
    // Also of a player who has got up all-in.
    int playedSeatOf(const Player& player) const; // -1: none
    int freeSeat() const;                         // -1: none
    int playerCount() const;

    void setAway(int seat, bool isAway);
    // Frees the seat, after the hand if its player is all-in.
    void leave(int seat);
    // The dealer gets a small blind from the player's account.
    void tip(Player& player);
    Chips tips() const { return tips_; }

    bool canStart() const;
    virtual void startHand();
    // The bets go into the pots. What comes back to somebody who has got up is settled.
    Refund endRound();
    // After the winners have been paid.
    virtual void endHand();
    std::optional<Hand> hand;

    // Whose account has changed.
    std::function<void(Player&)> onAccount;

protected:
    // Somebody has got up, with what lay before him.
    virtual void settle(const Seat& left) = 0;

    Seat& at(int index) { return seats_.at(static_cast<std::size_t>(index)); }
    void take(Player& player, Chips amount);
    void give(Player& player, Chips amount);

    Stakes stakes_;

private:
    void free(Seat& seat) { settle(std::exchange(seat, {})); }

    std::vector<Seat> seats_;
    Deck deck_;
    int lastBigBlind_ = -1;
    Chips tips_ = 0;
};

} // namespace poker::server
