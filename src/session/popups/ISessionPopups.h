#pragma once

#include "connection/records/SessionContracts.h"

namespace poker::session {

// The windows that the server opens from afar.
class ISessionPopups {
public:
    virtual ~ISessionPopups() = default;
    virtual void showGameBan(const connection::UserGameBannedContract& ban) = 0;
    virtual void showTechnicalWorks() = 0;
};

} // namespace poker::session
