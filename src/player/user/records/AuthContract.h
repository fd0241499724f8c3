#pragma once

#include "player/user/records/UserBannedContract.h"

namespace poker::player {

// The server's answer to a sign-in.
struct AuthContract {
    Text globalUserId; // without text, the account has no player yet
    Text sessionId;
    Text status;
    Maybe<UserBannedContract> banAttributes;

    RECORD_FIELDS(AuthContract, named("globalUserID", globalUserId), named("sessionID", sessionId), status,
                  banAttributes)
};

} // namespace poker::player
