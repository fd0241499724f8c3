#pragma once

#include "connection/messaging/Provider.h"

namespace poker::connection {

// New players, and what is known of a friend.
class UserProvider final : public Provider {
public:
    static constexpr const char* NAME = "UserProvider";

    UserProvider() : Provider(NAME, "user_provider") {}

    // The user is his social profile.
    RequestBuilder createUser(const Json& user, bool anonymous) {
        return send("createUser", {{"user", user}, {"anonymous", anonymous}});
    }
    RequestBuilder getFriendUserInfo(const Text& globalUserId) {
        return send("getFriendUserInfo", {{"friendGlobalId", globalUserId}});
    }
};

} // namespace poker::connection
