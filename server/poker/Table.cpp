#include "Table.h"

#include <algorithm>

#include "kernel/Error.h"

namespace poker::server {

void Table::take(Player& player, Chips amount) {
    if (player.chips() < static_cast<double>(amount))
        throw Error("the account has less than " + std::to_string(amount));
    give(player, -amount);
}

void Table::give(Player& player, Chips amount) {
    player.chips() += static_cast<double>(amount);
    if (onAccount) onAccount(player);
}

int Table::seatOf(const Player& player) const {
    const int index = playedSeatOf(player);
    return index >= 0 && seat(index).isLeaving ? -1 : index;
}
int Table::playedSeatOf(const Player& player) const {
    const auto found = std::find_if(seats_.begin(), seats_.end(),
                                    [&](const Seat& seat) { return seat.player.get() == &player; });
    return found == seats_.end() ? -1 : static_cast<int>(found - seats_.begin());
}

int Table::freeSeat() const {
    const auto found =
        std::find_if(seats_.begin(), seats_.end(), [](const Seat& seat) { return seat.isFree(); });
    return found == seats_.end() ? -1 : static_cast<int>(found - seats_.begin());
}

int Table::playerCount() const {
    return static_cast<int>(
        std::count_if(seats_.begin(), seats_.end(), [](const Seat& seat) { return !seat.isFree(); }));
}

void Table::setAway(int index, bool isAway) {
    at(index).isAway = isAway;
}

void Table::leave(int index) {
    if (hand && !hand->leave(index)) {
        at(index).isLeaving = true;
    } else {
        free(at(index));
    }
}

void Table::tip(Player& player) {
    take(player, stakes_.smallBlind);
    tips_ += stakes_.smallBlind;
}

bool Table::canStart() const {
    return !hand &&
           std::count_if(seats_.begin(), seats_.end(), [](const Seat& seat) { return seat.canPlay(); }) > 1;
}

void Table::startHand() {
    hand.emplace(seats_, stakes_, lastBigBlind_, deck_);
    lastBigBlind_ = hand->bigBlind();
}

Refund Table::endRound() {
    const Refund refund = hand->endRound();
    if (refund.leaver) settle({.player = refund.leaver, .stack = refund.amount});
    return refund;
}

void Table::endHand() {
    hand.reset();
    for (Seat& seat : seats_) {
        seat.stack += std::exchange(seat.bought, 0);
        if (seat.isLeaving) free(seat);
    }
}

} // namespace poker::server
