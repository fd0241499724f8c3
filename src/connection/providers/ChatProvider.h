#pragma once

#include "connection/messaging/Provider.h"

namespace poker::connection {

// The main chat room, the chats of the tables, and private chats.
class ChatProvider final : public Provider {
public:
    static constexpr const char* NAME = "ChatProvider";

    ChatProvider() : Provider(NAME, "chat_provider") {}

    // Main chat room.
    TopicBuilder subscribeMainChat() { return subscribe("chat_room_1000"); }
    RequestBuilder getRoomLastMessages(int roomId, int lastMessageId = 0) {
        return send("getRoomLastMessages", {{"roomId", roomId}, {"lastMessageId", lastMessageId}});
    }
    ListenerBuilder userRoomActivityListener() { return getListener(USER_ROOM_ACTIVITY_METHOD_KEY); }

    // The chats of the tables: a board has its table's id.
    TopicBuilder subscribeToBoard(int boardId) { return subscribe(boardTopic(boardId)); }
    TopicBuilder unSubscribeFromBoard(int boardId) { return unSubscribe(boardTopic(boardId)); }
    RequestBuilder getBoardLastMessages(int boardId, double lastMessageId = 0) {
        return send("getBoardLastMessages", {{"boardId", boardId}, {"lastMessageId", lastMessageId}});
    }
    RequestBuilder sendBoardMessage(const Text& message, const Text& receiverGUID, int boardId) {
        return send("sendBoardMessage",
                    {{"receiverGlobalId", receiverGUID}, {"message", message}, {"boardId", boardId}});
    }
    RequestBuilder leaveBoard(int boardId) { return send("leaveBoard", {{"boardId", boardId}}); }
    RequestBuilder getBoardUsers(int boardId) { return send("getBoardUsers", {{"boardId", boardId}}); }
    ListenerBuilder newBoardMessageListener(int gameTableId) {
        return getListener(MESSAGE_BOARD_METHOD_KEY, boardTopic(gameTableId));
    }
    ListenerBuilder deleteBoardMessageListener() { return getListener(DELETE_BOARD_MESSAGE_METHOD_KEY); }
    ListenerBuilder userBoardActivityListener() { return getListener(USER_BOARD_ACTIVITY_METHOD_KEY); }

    // Private chat.
    TopicBuilder subscribePrivateTopic() { return subscribe("chat_private"); }
    TopicBuilder unSubscribePrivateTopic() { return unSubscribe("chat_private"); }
    RequestBuilder sendPrivateMessage(const Text& message, const Text& receiverGlobalId) {
        return send("sendPrivateMessage", {{"message", message}, {"receiverGlobalId", receiverGlobalId}});
    }
    RequestBuilder getPrivateUsers() { return send("getPrivateUsers"); }
    RequestBuilder getPrivateMessageHistory(const Text& receiverGlobalId) {
        return send("getPrivateMessageHistory", {{"receiverGlobalId", receiverGlobalId}});
    }
    ListenerBuilder deletePrivateMessageListener() { return getListener(DELETE_PRIVATE_MESSAGE_METHOD_KEY); }
    ListenerBuilder userPrivateActivityListener() { return getListener(USER_PRIVATE_ACTIVITY_METHOD_KEY); }

    // Chat user.
    RequestBuilder getChatUser() { return send("getChatUser"); }
    RequestBuilder getUserBlackList() { return send("getUserBlackList"); }
    RequestBuilder addUserToBlackList(const Text& globalUserId) {
        return send("addUserToBlackList", {{"targetUserId", globalUserId}});
    }
    RequestBuilder removeUserFromBlackList(const Text& globalUserId) {
        return send("removeUserFromBlackList", {{"targetUserId", globalUserId}});
    }
    RequestBuilder claimMessage(const Text& messageId, const Text& reason) {
        return send("claimMessage", {{"messageId", messageId}, {"reason", reason}});
    }
    RequestBuilder getBanReasons() { return send("getBanReasons"); }
    RequestBuilder getIdsBanReasons() { return send("getIdsBanReasons"); }
    ListenerBuilder chatViolationsUserListener() { return getListener(CHAT_VIOLATIONS_USER); }
    ListenerBuilder userUnbannedListener() { return getListener(CHAT_USER_UNBANNED); }

    // Open operations.
    RequestBuilder sendChatProviderMessage(const Json& message, const Text& method) {
        return sendMessage(method, message.isNone() ? Json::object() : message);
    }
    ListenerBuilder addProviderListener(int key) { return getListener(key); }
    TopicBuilder subscribeToDestination(const Text& destination) { return subscribe(destination); }
    TopicBuilder unSubscribeFromDestination(const Text& destination) { return unSubscribe(destination); }

private:
    // What the server calls its pushes.
    enum Push {
        MESSAGE_BOARD_METHOD_KEY = 2,
        CHAT_VIOLATIONS_USER = 3,
        CHAT_USER_UNBANNED = 4,
        USER_ROOM_ACTIVITY_METHOD_KEY = 5,
        USER_BOARD_ACTIVITY_METHOD_KEY = 6,
        DELETE_BOARD_MESSAGE_METHOD_KEY = 9,
        DELETE_PRIVATE_MESSAGE_METHOD_KEY = 14,
        USER_PRIVATE_ACTIVITY_METHOD_KEY = 16
    };
    static std::string boardTopic(int boardId) { return "chat_board_" + std::to_string(boardId); }
};

} // namespace poker::connection
