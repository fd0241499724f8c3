#pragma once

#include "kernel/Record.h"

namespace poker::player {

// Tells until when, and why, a player may not write or not play.
struct UserBannedContract {
    Text banDate;      // ISO 8601; empty for a warning
    Text banReasonTag; // of a phrase; empty when the reason is free text
    Text banReason;

    RECORD_FIELDS(UserBannedContract, banDate, banReasonTag, banReason)
};

} // namespace poker::player
