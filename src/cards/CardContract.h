#pragma once

#include "kernel/Record.h"

namespace poker::cards {

// The cards that someone holds: those that this client may see, and how many there are.
struct CardContract {
    Text values;
    std::uint32_t count = 0;
    RECORD_FIELDS(CardContract, values, count)
};

} // namespace poker::cards
