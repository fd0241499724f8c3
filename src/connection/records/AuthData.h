#pragma once

#include "foundation/platform/EnvironmentUtil.h"
#include "kernel/Record.h"

namespace poker::connection {

// The sign-in that the server is asked to accept. It holds keys: never for logs.
struct AuthData {
    Text realm;
    Text socialId;
    Text authKey;
    bool isMobile = false;
    int version = 2;
    Text sessionKey;  // of the OK network only
    Text socialIdNew; // of a guest whose device gets a new id

    Json toMessage() const {
        Json message = Json::object({{"realm", realm},
                                     {"socialId", socialId},
                                     {"authKey", authKey},
                                     {"isMobile", isMobile},
                                     {"version", version}});
        if (!sessionKey.isNone()) message.set("sessionKey", sessionKey);
        if (!socialIdNew.isNone()) message.set("socialIdNew", socialIdNew);
        return message;
    }
};

// To the server, edition 4 is version 2.
inline int versionForServer(int version) {
    return foundation::EnvironmentUtil::isRurer4() ? 2 : version;
}

} // namespace poker::connection
