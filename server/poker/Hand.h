#pragma once

#include <algorithm>
#include <array>
#include <span>
#include <vector>

#include "Deck.h"
#include "Seat.h"
#include "cards/HandRank.h"

namespace poker::server {

enum class Round { PRE_FLOP, FLOP, TURN, RIVER, SHOWDOWN };

// What a player did last, by its number on the wire.
enum class Action { ALL_IN, CHECK, FOLD, RAISE, CALL, SHOW, MUCK, WAITING };

struct Stakes {
    bool isOmaha = false;
    Chips smallBlind = 0;

    Chips bigBlind() const { return 2 * smallBlind; }
    int pocketCards() const { return isOmaha ? 4 : 2; }
};

struct Pot {
    Chips amount = 0;
    SeatSet seats;   // that play for it
    SeatSet winners; // known at the showdown
    int place = 0;   // pots with the same winners have the same
};

// An uncalled bet.
struct Refund {
    int seat = -1;
    Chips amount = 0;
    Ref<Player> leaver; // who has got up since: his seat may have a new player
};

// One hand, by the rules of no-limit hold'em and Omaha. Whoever runs it asks the seat on turn to act until
// there is none, ends the round and starts the next one; the showdown is the last.
class Hand {
public:
    // What a dealt seat has in the hand.
    struct Place {
        bool isDealtIn = false;
        bool hasActed = false; // in this round
        Action action = Action::WAITING;
        Chips bet = 0;  // in this round
        Chips paid = 0; // into the pots
        std::array<int, 4> cards{};
        cards::HandRank rank;
        Ref<Player> leaver; // has got up

        bool isIn() const { return isDealtIn && action != Action::FOLD; }
    };
    // The chips that the seat on turn may put in.
    struct Choice {
        Chips call = 0;  // 0: may check
        Chips raise = 0; // at least; 0: may not
    };

    // Deals to everybody who can play, at least two players, and takes the blinds. The big blind moves on by
    // one player from hand to hand, so that nobody pays it twice or never.
    Hand(std::span<Seat> seats, const Stakes& stakes, int lastBigBlind, Deck& deck);

    const Stakes& stakes() const { return stakes_; }
    Round round() const { return round_; }
    int dealer() const { return dealer_; }
    int bigBlind() const { return bigBlind_; }
    int turn() const { return turn_; } // -1: nobody
    const Place& place(int seat) const { return places_[static_cast<std::size_t>(seat)]; }
    std::span<const int> cardsOf(int seat) const {
        return std::span(place(seat).cards).first(static_cast<std::size_t>(stakes_.pocketCards()));
    }
    Chips stackOf(int index) const { return seat(index).stack; }
    const std::vector<int>& board() const { return board_; }
    const std::vector<Pot>& pots() const { return pots_; }
    Chips biggestBet() const { return biggestBet_; } // in this round
    // At least the big blind, unless somebody had less to bet.
    Chips lastRaise() const { return std::min(lastRaise_, biggestBet_); }
    Chips bank() const; // all bets and pots
    int playersLeft() const;

    Choice choice() const;
    // The seat on turn puts in chips; 0 checks, less folds. What is not allowed becomes the nearest that is.
    void act(Chips amount);
    // Folds for a player who gets up, also out of turn. False when there is nothing more to decide for
    // this seat: it stays in to the end.
    bool leave(int seat);

    // The bets go into the pots. The seat has its refund, unless its player has got up.
    Refund endRound();
    // Opens the next board cards, or the showdown.
    void startRound();

    // At the showdown the seat on turn shows or mucks. Who isn't beaten by the cards that lie open has to
    // show.
    bool mustShow() const;
    void show(bool isShown);
    // Once everybody has: gives the winners their chips. An odd chip goes to the first of them after the
    // dealer.
    void pay();

private:
    Place& at(int seat) { return places_[static_cast<std::size_t>(seat)]; }
    Seat& seat(int index) { return seats_[static_cast<std::size_t>(index)]; }
    const Seat& seat(int index) const { return seats_[static_cast<std::size_t>(index)]; }
    int count() const { return static_cast<int>(seats_.size()); }

    // The first after a seat, around the table to itself, of which something is true; -1: none.
    template <class Test>
    int after(int start, Test test) const {
        for (int i = 1; i <= count(); ++i) {
            const int next = (start + i + count()) % count();
            if (test(next)) return next;
        }
        return -1;
    }
    int before(int start) const; // who was dealt in
    bool isToAct(int seat) const;
    int nextToAct(int from) const;
    void giveTurn(int seat);
    void put(int seat, Chips amount);
    Chips nearestAllowed(Chips wish) const;
    void collect();
    void findWinners();

    std::span<Seat> seats_;
    Stakes stakes_;
    Deck& deck_;
    std::array<Place, MOST_SEATS> places_;
    std::vector<int> board_;
    std::vector<Pot> pots_;
    Round round_ = Round::PRE_FLOP;
    int dealer_ = -1;
    int bigBlind_ = -1;
    int turn_ = -1;
    int aggressor_ = -1; // who bet or raised last in this round
    Chips biggestBet_ = 0;
    Chips lastRaise_ = 0; // by which the next is higher at least
};

} // namespace poker::server
