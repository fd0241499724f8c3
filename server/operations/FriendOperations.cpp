#include "Friendships.h"
#include "Operations.h"
#include "kernel/Error.h"
#include "player/friends/records/FriendsContracts.h"

namespace poker::server {

namespace {

Json getPokerFriendsGlobalIds(const Call& call) {
    const Player& player = signedIn(call);
    player::PokerFriendsContract answer;
    answer.confirmedFriendsGlobalIds = std::vector<Text>(player.friends.begin(), player.friends.end());
    answer.unconfirmedFriendsGlobalIds = std::vector<Text>(player.asked.begin(), player.asked.end());
    return asJson(answer);
}

using Deed = void (Friendships::*)(Player& player, Player& other);
template <Deed deed>
Json toOther(const Call& call) {
    (*call.server.friendships.*deed)(signedIn(call), known(call, "strangeUserID"));
    return Json::object();
}

Json isUserOnline(const Call& call) {
    const Player& player = known(call, "friendGlobalId");
    return Json::object({{"globalUserId", player.globalUserId}, {"isOnline", isOnline(player)}});
}

Json getUsersOnlineList(const Call& call) {
    std::string online;
    for (const Player* player : listed(call)) {
        if (isOnline(*player)) online += (online.empty() ? "" : ",") + player->globalUserId;
    }
    return Json::object({{"usersListOnline", online}});
}

// Keeps those of his friends in the network who play here, too.
Json updateSocialFriends(const Call& call) {
    Player& player = signedIn(call);
    player.socialFriends = {};
    for (const Json& id : call.request.body["friendsSocialIds"].items()) {
        if (const Player* other = call.server.networks.playerOf(player, id.text()))
            player.socialFriends.insert(other->globalUserId);
    }
    call.server.friendships->tellChanges(); // from now on he hears when these friends come and go
    return Json::object();
}

Json getSocialFriendsGlobalIds(const Call& call) {
    return Json::object({{"friendsGlobalIds", signedIn(call).socialFriends.names}});
}

Json getFriendUserInfo(const Call& call) {
    const Player& other = known(call, "friendGlobalId");
    if (!signedIn(call).socialFriends.contains(other.globalUserId)) throw Error("they are no friends");
    return Json::object({{"photoBig", call.server.photoOf(other, "big")},
                         {"photoSmall", call.server.photoOf(other, "small")},
                         {"socialId", other.face > 0 ? Networks::idOf(other) : other.socialId}});
}

Json sendFriendInvitation(const Call& call) {
    const Player& player = signedIn(call);
    Player* other = call.server.networks.playerOf(player, call.request.body["userId"].text());
    if (!other || !player.socialFriends.contains(other->globalUserId)) throw Error("they are no friends");
    call.server.friendships->invite(*other);
    return Json::object();
}

} // namespace

const std::vector<OperationRow>& friendOperations() {
    static const std::vector<OperationRow> rows{
        {"poker_user_provider", "getPokerFriendsGlobalIds", getPokerFriendsGlobalIds},
        {"poker_user_provider", "askForFriendship", toOther<&Friendships::ask>},
        {"poker_user_provider", "acceptFriendship", toOther<&Friendships::accept>},
        {"poker_user_provider", "declineFriendship", toOther<&Friendships::decline>},
        {"poker_user_provider", "cancelFriendship", toOther<&Friendships::end>},
        {"poker_user_provider", "updateSocialFriends", updateSocialFriends},
        {"poker_user_provider", "getSocialFriendsGlobalIds", getSocialFriendsGlobalIds},
        {"poker_user_provider", "sendFriendInvitation", sendFriendInvitation},
        {"user_provider", "getFriendUserInfo", getFriendUserInfo},
        {"auth_provider", "isUserOnline", isUserOnline},
        {"auth_provider", "getUsersOnlineList", getUsersOnlineList},
    };
    return rows;
}

} // namespace poker::server
