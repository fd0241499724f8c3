#pragma once

#include <array>

#include "kernel/Loop.h"
#include "poker/Table.h"
#include "table/records/GameContracts.h"
#include "table/records/TableContracts.h"

namespace poker::server {

class Tables;

// What the lists say of a table.
struct TableKind {
    int id = 0;
    std::string name;
    Stakes stakes;
    int seats = 9;
    bool isFast = false;
    bool isVideo = false;
    const char* room = ""; // by its stakes

    const char* pokerType() const { return stakes.isOmaha ? "OMAHA" : "HOLDEM"; }
};

// Runs one table: gives each hand its time, and tells everybody at the table what happens there. A table
// rests while nobody looks on.
class Dealer : public Object {
public:
    Dealer(Tables& tables, TableKind kind, std::uint64_t seed);

    const TableKind kind;
    const Table& table() const { return table_; }
    int seatOf(const Player& player) const { return table_.seatOf(player); }
    bool hasPeople() const;

    table::TableContract contract() const;
    // The hand as the latest update told it; none between hands.
    Maybe<table::GameContract> game() const;
    // With open cards where the viewer may see them.
    table::PokerPlayerContract seat(int index, const Player* viewer = nullptr) const;

    // Somebody looks on.
    void wake();

    void reserve(int seat, Player& player);
    void sitDown(Player& player, Chips amount);
    void buy(Player& player, Chips amount);
    void leave(Player& player);
    void setAway(Player& player, bool isAway);
    void act(Player& player, Chips amount);
    void showCards(Player& player, bool isShown);
    void tip(Player& player, const Text& wish);

private:
    // The stages of a hand. Each one says when the next comes.
    void deal();
    void giveTurn();
    void waitForTurn();
    void endRound();
    void waitForRound();
    void startRound();
    void giveChoice();
    void payOut();
    void endHand();
    void countHand(int seat, Chips won);

    // What the seat on turn does.
    void act(Chips amount);
    void show(bool isShown);
    void think();
    void actForAbsent();
    void giveUpWaiting();

    void changeCompany();
    void seatComputer();
    void dismiss(int index);
    void freeSeat(int index);
    int seatOfMember(const Player& player) const;
    // Seats are not kept for ever: reserved ones, and those of players who don't play.
    void limitSeat(int index);

    void after(double milliseconds, void (Dealer::*step)());
    void afterPause(double milliseconds, void (Dealer::*step)());
    Hand& hand() { return *table_.hand; }
    bool showsCombinations() const;
    int placesPaid() const;
    void tellGame();
    void tellSeat(int index);
    void tellLists();
    std::string topic() const { return "GameTable_" + std::to_string(kind.id); }

    Tables& tables_;
    Table table_;
    table::GameContract game_; // the latest update
    Ref<Registration> next_;
    std::array<Ref<Registration>, MOST_SEATS> limits_;
    double payStart_ = 0;
};

} // namespace poker::server
