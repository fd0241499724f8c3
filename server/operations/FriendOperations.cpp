#include "Friendships.h"
#include "Operations.h"
#include "player/friends/records/FriendsContracts.h"

namespace poker::server {

namespace {

Json getPokerFriendsGlobalIds(const Call& call) {
    const Player& player = signedIn(call);
    player::PokerFriendsContract answer;
    answer.confirmedFriendsGlobalIds = std::vector<Text>(player.friends.begin(), player.friends.end());
    answer.unconfirmedFriendsGlobalIds = std::vector<Text>(player.asked.begin(), player.asked.end());
    return parseJson(toJson(answer));
}

using Deed = void (Friendships::*)(Player& player, Player& other);
template <Deed deed>
Json toOther(const Call& call) {
    (*call.server.friendships.*deed)(signedIn(call), known(call, "strangeUserID"));
    return Json::object();
}

Json isUserOnline(const Call& call) {
    const Player& player = known(call, "friendGlobalId");
    return Json::object(
        {{"globalUserId", player.globalUserId}, {"isOnline", call.server.friendships->isOnline(player)}});
}

Json getUsersOnlineList(const Call& call) {
    std::string online;
    for (const Player* player : listed(call)) {
        if (call.server.friendships->isOnline(*player))
            online += (online.empty() ? "" : ",") + player->globalUserId;
    }
    return Json::object({{"usersListOnline", online}});
}

} // namespace

const std::vector<OperationRow>& friendOperations() {
    static const std::vector<OperationRow> rows{
        {"poker_user_provider", "getPokerFriendsGlobalIds", getPokerFriendsGlobalIds},
        {"poker_user_provider", "askForFriendship", toOther<&Friendships::ask>},
        {"poker_user_provider", "acceptFriendship", toOther<&Friendships::accept>},
        {"poker_user_provider", "declineFriendship", toOther<&Friendships::decline>},
        {"poker_user_provider", "cancelFriendship", toOther<&Friendships::end>},
        {"auth_provider", "isUserOnline", isUserOnline},
        {"auth_provider", "getUsersOnlineList", getUsersOnlineList},
    };
    return rows;
}

} // namespace poker::server
