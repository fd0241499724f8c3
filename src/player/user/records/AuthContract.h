#pragma once

#include "player/user/records/UserBannedContract.h"

namespace poker::player {

// The server's answer to a sign-in.
struct AuthContract {
    Text globalUserId; // without text, the account has no player yet
    Text sessionId;
    Text status;
    Maybe<UserBannedContract> banAttributes;

    static constexpr auto fields = record(
        field("globalUserID", &AuthContract::globalUserId), field("sessionID", &AuthContract::sessionId),
        field("status", &AuthContract::status), field("banAttributes", &AuthContract::banAttributes));
};

} // namespace poker::player
