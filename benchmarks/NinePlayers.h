/*
 * Builds the JSON of a full table as a realistic message body for the benchmarks.
 */
#pragma once

#include <string>

#include "table/records/GameContracts.h"

namespace poker {

// The answer to "getTablePlayers" at a full table.
inline std::string ninePlayers() {
    std::string text = R"({"players":[)";
    for (int i = 0; i < 9; ++i) {
        if (i > 0) text += ',';
        // Guid, balance, bet and index differ by player: i = 2 gives a guid ending in 100002,
        // balance 16804 and bet 100.
        text += R"({"guid":"7f3c1a52-90be-4d1e-8c)" + std::to_string(100000 + i) +
                R"(","gameTableId":10452,"balance":)" + std::to_string(15250 + i * 777) +
                R"(,"action":7,"status":4,"bet":)" + std::to_string(50 * i) + R"(,"index":)" +
                std::to_string(i) + R"(,"playerCards":{"values":"","count":2}})";
    }
    return text + "]}";
}

} // namespace poker
