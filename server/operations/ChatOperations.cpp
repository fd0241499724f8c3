#include <algorithm>
#include <cmath>

#include "Chat.h"
#include "Friendships.h"
#include "Operations.h"
#include "kernel/Error.h"
#include "kernel/Number.h"
#include "player/user/records/UserBannedContract.h"
#include "tables/Dealer.h"
#include "video/records/VideoBanContracts.h"

namespace poker::server {

chat::ChatUserContract chatUserOf(const Player& player) {
    const Ban ban = player.banFrom("chat");
    chat::ChatUserContract user;
    user.globalUserId = player.globalUserId;
    user.nickName = player.nickName();
    user.banDate = ban.end > 0 ? isoDate(ban.end) : "";
    user.banReasonTag = ban.reasonTag;
    user.banReason = "";
    return user;
}

namespace {

constexpr int MESSAGES = 5; // the currency that pays for private ones

int boardOf(const Call& call) {
    return toInt32(call.request.body["boardId"].number());
}

Player& writer(const Call& call) {
    Player& player = signedIn(call);
    if (player.banFrom("chat").end > 0) throw Error(player.nickName() + " is banned from the chat");
    return player;
}

Json answerOf(const std::vector<Chat::Message>& messages) {
    return asJson(chat::ChatMessagesContract{messages});
}

// At a table.

Json getBoardLastMessages(const Call& call) {
    constexpr std::ptrdiff_t MOST = 50;
    call.server.chat->come(signedIn(call), boardOf(call));
    auto messages = call.server.chat->saidAt(boardOf(call));
    const double last = call.request.body["lastMessageId"].number();
    std::erase_if(messages, [last](const auto& message) { return std::stod(message.id) <= last; });
    messages.erase(messages.begin(), messages.end() - std::min(MOST, std::ssize(messages)));
    return answerOf(messages);
}

Json leaveBoard(const Call& call) {
    call.server.chat->leave(signedIn(call), boardOf(call));
    call.server.tables->byId(boardOf(call)).sayGoodbye(signedIn(call));
    return Json::object();
}

Json getBoardUsers(const Call& call) {
    std::vector<chat::ChatUserContract> users;
    for (const Player* player : call.server.chat->usersAt(boardOf(call)))
        users.push_back(chatUserOf(*player));
    return asJson(chat::ChatUsersVectorContract{users});
}

Json sendBoardMessage(const Call& call) {
    const Json& body = call.request.body;
    const bool isForAll = body["receiverGlobalId"].text().empty();
    call.server.chat->say(writer(call), boardOf(call), body["message"].text(),
                          isForAll ? nullptr : &known(call, "receiverGlobalId"));
    return Json::object();
}

// In private.

Json sendPrivateMessage(const Call& call) {
    Player& player = writer(call);
    const bool canPay = player.balances[MESSAGES] >= 1;
    if (canPay) {
        call.server.chat->whisper(player, known(call, "receiverGlobalId"),
                                  call.request.body["message"].text());
        pay(call.server, player, MESSAGES, -1);
    }
    return Json::object({{"isComplete", canPay}});
}

Json getPrivateUsers(const Call& call) {
    Json::Array users;
    for (const Player* partner : call.server.chat->partnersOf(signedIn(call))) {
        users.push_back(Json::object({{"globalUserId", partner->globalUserId},
                                      {"nickName", partner->nickName()},
                                      {"online", isOnline(*partner)},
                                      {"role", 0}}));
    }
    return Json::object({{"users", users}});
}

Json getPrivateMessageHistory(const Call& call) {
    return answerOf(call.server.chat->saidBetween(signedIn(call), known(call, "receiverGlobalId")));
}

// The player himself.

Json getChatUser(const Call& call) {
    return asJson(chatUserOf(signedIn(call)));
}

Json getUserBlackList(const Call& call) {
    std::vector<chat::ChatUserContract> users;
    for (const std::string& id : signedIn(call).blackList) {
        if (const Player* player = call.server.world.playerByGlobalId(id))
            users.push_back(chatUserOf(*player));
    }
    return asJson(chat::ChatUsersVectorContract{users});
}

Json addUserToBlackList(const Call& call) {
    Player& player = known(call, "targetUserId");
    player.isKnown = true;
    signedIn(call).blackList.insert(player.globalUserId);
    return Json::object();
}

Json removeUserFromBlackList(const Call& call) {
    signedIn(call).blackList.erase(call.request.body["targetUserId"].text());
    return Json::object();
}

// No moderator reads it: the control line has his orders.
Json claimMessage(const Call& call) {
    signedIn(call);
    return Json::object();
}

// Nobody talks in the main room: the client has no page for it.
Json getRoomLastMessages(const Call&) {
    return Json::object({{"messages", Json::array()}});
}

// What a moderator does.

// As connection/providers/ChatProvider.h and MediaProvider.h have them.
enum Push { BANNED_BESIDE = 2, BANNED = 3, UNBANNED = 4 };

// Without an end it is a warning.
void tellBan(const Tables& tables, const Player& player, const std::string& from, const Ban& ban) {
    const Text end = ban.end > 0 ? Text(isoDate(ban.end)) : Text();
    if (from == "chat") {
        return tables.tell(
            player, "ChatProvider", BANNED,
            player::UserBannedContract{.banDate = end, .banReasonTag = ban.reasonTag, .banReason = ""});
    }
    tables.tell(player, "MediaProvider", BANNED,
                video::BanVideoGameContract{.reason = "", .banEndDate = end, .banReasonTag = ban.reasonTag});
    if (const Dealer* dealer = tables.of(player)) {
        tables.tell(dealer->topic(), "MediaProvider", BANNED_BESIDE,
                    video::GamePlayerVideoBannedContract{player.globalUserId});
    }
}

void moderate(GameServer& server, const HttpRequest& request) {
    Player& player = server.world.playerNamed(request.value("player"));
    const std::string from = request.value("from", "chat");
    if (from != "chat" && from != "video") throw Error("nobody is banned from " + from);
    Ban ban{.end = 0, .reasonTag = request.value("reason", "other")};
    if (request.value("do") == "unban") {
        player.bans.erase(from);
        return server.tables->tell(player, from == "chat" ? "ChatProvider" : "MediaProvider", UNBANNED,
                                   Json::object());
    }
    if (request.value("do") == "ban") {
        const double end = Loop::current().wallTime() + request.number("minutes", "10") * 60'000;
        ban.end = 1000 * std::floor(end / 1000);
        player.bans[from] = ban;
    }
    tellBan(*server.tables, player, from, ban);
}

} // namespace

bool steerChat(GameServer& server, const HttpRequest& request) {
    const std::string action = request.value("do");
    const auto player = [&](const char* field) -> Player& {
        return server.world.playerNamed(request.value(field));
    };
    Chat& chat = *server.chat;
    if (action == "say") {
        chat.say(player("player"), chat.tableOf(player("player")), request.value("text"),
                 request.query.contains("to") ? &player("to") : nullptr);
    } else if (action == "whisper") {
        chat.whisper(player("player"), player("to"), request.value("text"));
    } else if (action == "delete") {
        chat.remove(player("player"), request.value("text"));
    } else if (action == "warn" || action == "ban" || action == "unban") {
        moderate(server, request);
    } else {
        return false;
    }
    return true;
}

const std::vector<OperationRow>& chatOperations() {
    static const std::vector<OperationRow> rows{
        {"chat_provider", "getBoardLastMessages", getBoardLastMessages},
        {"chat_provider", "leaveBoard", leaveBoard},
        {"chat_provider", "getBoardUsers", getBoardUsers},
        {"chat_provider", "sendBoardMessage", sendBoardMessage},
        {"chat_provider", "sendPrivateMessage", sendPrivateMessage},
        {"chat_provider", "getPrivateUsers", getPrivateUsers},
        {"chat_provider", "getPrivateMessageHistory", getPrivateMessageHistory},
        {"chat_provider", "getChatUser", getChatUser},
        {"chat_provider", "getUserBlackList", getUserBlackList},
        {"chat_provider", "addUserToBlackList", addUserToBlackList},
        {"chat_provider", "removeUserFromBlackList", removeUserFromBlackList},
        {"chat_provider", "claimMessage", claimMessage},
        {"chat_provider", "getRoomLastMessages", getRoomLastMessages},
    };
    return rows;
}

} // namespace poker::server
