#pragma once

#include <map>
#include <string>

#include "kernel/Json.h"
#include "kernel/Object.h"

namespace poker::server {

// An account, remembered while the server runs.
struct Player : Object {
    std::string realm;
    std::string socialId;
    std::string globalUserId; // empty until "createUser"
    std::string sessionId;    // of the latest sign-in
    std::string replyQueue;   // where the latest session listens
    Json social;              // the social profile as the client sends it
    bool isAnonymous = false;
    Json ban; // {banDate, banReason, banReasonTag} while banned
};

struct World {
    Player& playerBySocialId(const std::string& realm, const std::string& socialId);
    Player* playerBySession(const std::string& sessionId);
    Player* playerByGlobalId(const std::string& globalUserId);

    std::map<std::string, Ref<Player>> players; // by realm and social id
    bool isUnderMaintenance = false;
};

} // namespace poker::server
