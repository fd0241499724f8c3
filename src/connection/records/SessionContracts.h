#pragma once

#include "kernel/Record.h"

namespace poker::connection {

// The session has been ended by another sign-in.
struct ErrorMessageContract {
    Text message;
    RECORD_FIELDS(ErrorMessageContract, message)
};

// The player is banned from the game, or warned of it.
struct UserGameBannedContract {
    Text banDate; // its end, ISO 8601
    Text banReason;
    Text banReasonTag; // the phrase "view.chat.reasonsViolation." + tag
    RECORD_FIELDS(UserGameBannedContract, banDate, banReason, banReasonTag)
};

} // namespace poker::connection
