#pragma once

#include "Table.h"

namespace poker::server {

// Chips come from the players' accounts and go back to them.
class CashTable final : public Table {
public:
    using Table::Table;

    static Chips smallestBuyIn(const Stakes& stakes) { return 80 * stakes.smallBlind; }
    Chips smallestBuyIn() const { return smallestBuyIn(stakes()); }
    Chips largestBuyIn() const { return 400 * stakes().smallBlind; }

    void reserve(int seat, Player& player);
    // The buy-in for the reserved seat.
    void sitDown(int seat, Chips amount);
    // More chips, never above the largest buy-in; in the middle of a hand they wait for its end.
    void buy(int seat, Chips amount);
    // A player who has got up all-in keeps his seat if he comes back before the hand is over.
    void stay(const Player& player);

private:
    void settle(const Seat& left) override;
};

} // namespace poker::server
