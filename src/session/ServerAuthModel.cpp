#include "session/ServerAuthModel.h"

#include <strings.h>

#include "foundation/logging/Redaction.h"
#include "foundation/text/StringUtil.h"
#include "kernel/Error.h"

namespace poker::session {

using foundation::StringUtil;

void ServerAuthModel::setAuthData(player::AuthContract answer) {
    // After a failed sign-in, requests still carry the session before.
    if (StringUtil::isTextValid(answer.sessionId)) foundation::hideInLogs("session id", answer.sessionId);
    answer_ = std::move(answer);
}

void ServerAuthModel::dispose() {
    answer_.reset();
}

bool ServerAuthModel::isUserAuthentication() const {
    return StringUtil::isTextValid(sessionId());
}

bool ServerAuthModel::serverTechnicalWorks() const {
    return strcasecmp(answer().status.c_str(), "TECHNICAL_WORK") == 0;
}

bool ServerAuthModel::needCreatedUser() const {
    return !StringUtil::isTextValid(answer().globalUserId);
}

const player::AuthContract& ServerAuthModel::answer() const {
    if (!answer_) throw ArgumentError("authData must be non null");
    return *answer_;
}

} // namespace poker::session
