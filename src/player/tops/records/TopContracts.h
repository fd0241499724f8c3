#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::player {

struct UserTopContract {
    Text globalUserId;
    double gain = NaN; // in the ranking's period
    RECORD_FIELDS(UserTopContract, globalUserId, gain)
};
// The answer of "getTop", the best first.
struct UserTopWrapperContract {
    List<UserTopContract> listUsers;
    RECORD_FIELDS(UserTopWrapperContract, listUsers)
};

} // namespace poker::player
