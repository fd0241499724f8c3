#pragma once

#include "kernel/Record.h"

namespace poker::video {

// The player has to leave the video tables.
struct BanVideoGameContract {
    Text reason;
    Text banEndDate;   // ISO 8601; none when this is only a warning
    Text banReasonTag; // the phrase "view.chat.reasonsViolation." + tag
    RECORD_FIELDS(BanVideoGameContract, reason, banEndDate, banReasonTag)
};

// Another player at the table had to.
struct GamePlayerVideoBannedContract {
    Text globalUserId;
    RECORD_FIELDS(GamePlayerVideoBannedContract, globalUserId)
};

} // namespace poker::video
