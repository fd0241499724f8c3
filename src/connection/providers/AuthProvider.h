#pragma once

#include "connection/messaging/Provider.h"

namespace poker::connection {

// The session: signing in, staying, leaving, and who else is there.
class AuthProvider final : public Provider {
public:
    static constexpr const char* NAME = "AuthProvider";

    AuthProvider() : Provider(NAME, "auth_provider") {}

    // The record itself is the message.
    RequestBuilder authUser(const Json& authData) { return sendMessage("authUser", authData); }
    RequestBuilder registerSession(const Text& globalUserId, const Text& referSocialId) {
        SendHeaders headers;
        headers.setGlobalUserId(globalUserId);
        headers.setMessageType(SendHeaders::MSG_TYPE_REGISTER);
        headers.addHeader("request_key", referSocialId);
        return send("register", {}, headers);
    }
    RequestBuilder keepAlive(const Text& globalUserId) {
        SendHeaders headers;
        headers.setGlobalUserId(globalUserId);
        headers.setMessageType(SendHeaders::MSG_TYPE_KEEP_ALIVE);
        return send("keepAlive", {}, headers);
    }
    RequestBuilder logout() { return send("logout"); }
    RequestBuilder isUserOnline(const Text& globalUserId) {
        return send("isUserOnline", {{"friendGlobalId", globalUserId}});
    }
    RequestBuilder getUsersOnlineList(const Text& globalUserIds) {
        return send("getUsersOnlineList", {{"globalUserIds", globalUserIds}});
    }
};

} // namespace poker::connection
