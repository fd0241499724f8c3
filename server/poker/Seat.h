#pragma once

#include <bitset>
#include <cstdint>

#include "World.h"

namespace poker::server {

using Chips = std::int64_t;

// A chair at a table and what lies before it.
struct Seat {
    Ref<Player> player; // none: free
    Chips stack = 0;
    Chips bought = 0;        // during a hand, for the next one
    bool isReserved = false; // until the buy-in
    bool isAway = false;
    bool playsAway = false; // in tourneys everybody is dealt in
    bool isLeaving = false; // as soon as the hand is over

    bool isFree() const { return !player; }
    bool canPlay() const {
        return player && !isReserved && (!isAway || playsAway) && !isLeaving && stack > 0;
    }
};

constexpr int MOST_SEATS = 9;
using SeatSet = std::bitset<MOST_SEATS>;

} // namespace poker::server
