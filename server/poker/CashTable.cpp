#include "CashTable.h"

#include <algorithm>

#include "kernel/Error.h"

namespace poker::server {

void CashTable::reserve(int index, Player& player) {
    if (index < 0 || index >= seatCount()) throw Error("no seat " + std::to_string(index));
    Seat& seat = at(index);
    if (seat.player.get() == &player && seat.isReserved) return;
    if (!seat.isFree()) throw Error("seat " + std::to_string(index) + " is taken");
    // Also one that is still played for: nobody sits on two chairs.
    if (playedSeatOf(player) >= 0) throw Error(player.globalUserId + " has a seat");
    seat = {.player = Ref<Player>(&player), .isReserved = true};
}

void CashTable::sitDown(int index, Chips amount) {
    Seat& seat = at(index);
    if (!seat.isReserved) throw Error("seat " + std::to_string(index) + " is not reserved");
    if (amount < smallestBuyIn() || amount > largestBuyIn())
        throw Error("no buy-in of " + std::to_string(amount));
    take(*seat.player, amount);
    seat.stack = amount;
    seat.isReserved = false;
}

void CashTable::buy(int index, Chips amount) {
    Seat& seat = at(index);
    amount = std::min(amount, largestBuyIn() - seat.stack - seat.bought);
    if (seat.isReserved || amount <= 0) throw Error("no chips to buy");
    take(*seat.player, amount);
    const bool isPlaying = hand && hand->place(index).isIn();
    (isPlaying ? seat.bought : seat.stack) += amount;
}

void CashTable::stay(const Player& player) {
    if (const int index = playedSeatOf(player); index >= 0) at(index).isLeaving = false;
}

void CashTable::settle(const Seat& left) {
    give(*left.player, left.stack + left.bought);
}

} // namespace poker::server
