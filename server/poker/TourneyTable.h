#pragma once

#include "Table.h"

namespace poker::server {

// Its chips are worth nothing elsewhere. Who is away plays on.
class TourneyTable final : public Table {
public:
    using Table::Table;

    // For the next hands.
    void setSmallBlind(Chips amount) { stakes_.smallBlind = amount; }

    void sitDown(int seat, Player& player, Chips stack);
    // To another table, with all his chips; not during a hand.
    int movePlayer(int seat, TourneyTable& to);
    // A player without chips gets up.
    void dismiss(int seat) { at(seat) = {}; }

    void startHand() override;
    void endHand() override;

    // Those who have lost everything in the latest hand, the poorest first.
    struct Loser {
        int seat = -1;
        Chips stack = 0; // before the hand
        Ref<Player> winner;
    };
    const std::vector<Loser>& losers() const { return losers_; }
    // By those who gave up.
    Chips forfeited() const { return forfeited_; }

private:
    void settle(const Seat& left) override { forfeited_ += left.stack; }

    std::array<Chips, MOST_SEATS> stacks_{}; // before the hand
    std::vector<Loser> losers_;
    Chips forfeited_ = 0;
};

} // namespace poker::server
