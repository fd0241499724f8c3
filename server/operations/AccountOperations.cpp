#include "Friendships.h"
#include "GameServer.h"
#include "Operations.h"
#include "foundation/text/OneLine.h"
#include "kernel/Error.h"

namespace poker::server {

Player& signedIn(const Call& call) {
    if (!call.player) throw Error("no session");
    return *call.player;
}

namespace {

// An Android guest tells two ids of his phone if they differ: the one that older versions used, which some
// phones lack and others share, and today's. His account moves to today's.
Player& accountOf(World& world, const Json& signIn) {
    const std::string realm = signIn["realm"].text(), id = signIn["socialId"].text(),
                      newId = signIn["socialIdNew"].text();
    if (realm != "GUEST" || newId.empty()) return world.playerBySocialId(realm, id);
    world.moveAccount(realm, id, newId);
    return world.playerBySocialId(realm, newId);
}

Json authUser(const Call& call) {
    const Json& body = call.request.body;
    if (call.server.world.isUnderMaintenance) return Json::object({{"status", "TECHNICAL_WORK"}});
    if (!call.server.networks.isKeyOf(body["realm"].text(), body["socialId"].text(), body["authKey"].text()))
        throw Error("the network doesn't know this key");
    Player& player = accountOf(call.server.world, body);
    if (!player.ban.isNone()) return Json::object({{"status", "BANNED"}, {"banAttributes", player.ban}});
    // A second start with the same account ends the first session.
    if (!player.replyQueue.empty() && player.replyQueue != call.request.replyQueue) {
        call.server.push(player, "PokerUserProvider", 29,
                         Json::object({{"message", "The account is used elsewhere"}}));
    }
    player.sessionId = "session-" + randomName();
    player.replyQueue = call.request.replyQueue;
    player.lastRequest = Loop::current().time();
    return Json::object(
        {{"globalUserID", player.globalUserId}, {"sessionID", player.sessionId}, {"status", "OK"}});
}

// Networks take anything for a name.
Json socialProfileOf(const Call& call) {
    Json profile = call.request.body["user"];
    const Json& name = profile["nickName"];
    if (!name.isNone()) profile.set("nickName", foundation::oneLine(std::string(name.text())));
    return profile;
}

Json createUser(const Call& call) {
    Player& player = signedIn(call);
    player.social = socialProfileOf(call);
    player.isAnonymous = call.request.body["anonymous"].flag();
    if (!player.globalUserId.empty()) return Json::object();
    player.globalUserId = "user-" + randomName();
    call.server.friendships->welcome(player);
    return Json::object();
}

Json registerSession(const Call& call) {
    Player& player = signedIn(call);
    player.replyQueue = call.request.replyQueue;
    call.server.friendships->greet(player);
    return Json::object();
}

Json keepAlive(const Call& call) {
    stayOn(call.server, signedIn(call));
    return Json::object();
}

Json logout(const Call& call) {
    Player& player = signedIn(call);
    player.sessionId.clear();
    player.replyQueue.clear();
    return Json::object();
}

Json getMobileVersion(const Call&) {
    Json::Array versions;
    for (const char* platform : {"android_v", "ios_v"}) {
        for (const char* edition : {"2", "3", "4"}) {
            versions.push_back(
                Json::object({{"mobileNet", std::string(platform) + edition}, {"version", 1000000}}));
        }
    }
    return Json::object({{"mobileVersionDTO", versions}});
}

// A player without a name that could be shown is "Gamer" and a number, which the client draws at each start.
bool isMadeUp(const Text& name) {
    return name.starts_with("Gamer");
}

Json updateSocialProfile(const Call& call) {
    Json& known = signedIn(call).social;
    const Text name = known["nickName"].text();
    known = socialProfileOf(call);
    if (isMadeUp(name) && isMadeUp(known["nickName"].text())) known.set("nickName", name);
    return Json::object();
}

Json getMyUserInfo(const Call& call) {
    const std::string system = call.request.body["mobileOS"].text();
    if (system == "ANDROID" || system == "IOS") signedIn(call).hasPlayedOnPhone = true;
    beginDay(call.server, signedIn(call));
    const Ban ban = signedIn(call).banFrom("video");
    return Json::object({{"profile", profileOf(call.server, signedIn(call))},
                         {"serverTimeMilliseconds", Loop::current().wallTime()},
                         {"videoBanEndDate", ban.end > 0 ? isoDate(ban.end) : ""},
                         {"videoBanReasonTag", ban.reasonTag}});
}

} // namespace

const std::vector<OperationRow>& accountOperations() {
    static const std::vector<OperationRow> rows{
        {"auth_provider", "authUser", authUser},
        {"auth_provider", "register", registerSession},
        {"auth_provider", "keepAlive", keepAlive},
        {"auth_provider", "logout", logout},
        {"user_provider", "createUser", createUser},
        {"poker_user_provider", "getMobileVersion", getMobileVersion},
        {"poker_user_provider", "updateSocialProfile", updateSocialProfile},
        {"poker_user_provider", "getMyUserInfo", getMyUserInfo},
    };
    return rows;
}

} // namespace poker::server
