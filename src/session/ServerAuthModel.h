#pragma once

#include "foundation/models/Model.h"
#include "player/user/records/AuthContract.h"

namespace poker::session {

// Keeps the server's last answer to a sign-in, whatever it was, until the next one.
class ServerAuthModel final : public foundation::Model {
public:
    void setAuthData(player::AuthContract answer);
    void dispose();

    // None before the first answer.
    Text sessionId() const { return answer_ ? answer_->sessionId : Text(); }
    Text globalUserId() const { return answer_ ? answer_->globalUserId : Text(); }

    // Whether the server has opened a session.
    bool isUserAuthentication() const;

    // These throw an ArgumentError before the first answer.
    bool serverTechnicalWorks() const;
    bool isUserBanned() const { return answer().banAttributes.has_value(); }
    const Maybe<player::UserBannedContract>& banAttributes() const { return answer().banAttributes; }
    // The server knows the account, but it has no player yet.
    bool needCreatedUser() const;

    // So many starts in a row have ended as the server could not load the player's own data.
    int refusals = 0;

private:
    const player::AuthContract& answer() const;

    Maybe<player::AuthContract> answer_;
};

} // namespace poker::session
