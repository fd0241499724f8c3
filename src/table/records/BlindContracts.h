#pragma once

#include "kernel/Record.h"

namespace poker::table {

// The small blinds that cash tables have.
struct BlindsContract {
    List<int> tableBlindes;
    RECORD_FIELDS(BlindsContract, tableBlindes)
};

struct BlindModel {
    double minBet = 0;
    double maxBet() const { return 2 * minBet; }
};

// How many small blinds a player brings to a cash table: at least, as a proposal, and at most.
struct Deposit {
    static constexpr double MIN_RATIO = 80;
    static constexpr double MID_RATIO = 240;
    static constexpr double MAX_RATIO = 400;
};

} // namespace poker::table
