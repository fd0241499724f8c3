#pragma once

#include "kernel/Json.h"
#include "player/user/records/UserContracts.h"

namespace poker::chat {

// One message, as the server sends it.
struct ChatMessageContract {
    Text id; // within its topic
    std::uint32_t kind = 0;
    Text message;
    Text timestamp; // ISO 8601
    Maybe<player::UserBasicContract> sender;
    Maybe<player::UserBasicContract> receiver; // none: it is for everybody
    RECORD_FIELDS(ChatMessageContract, id, kind, foundation::message("message", message), timestamp, sender,
                  receiver)
};
struct ChatMessagesContract {
    List<ChatMessageContract> messages;
    RECORD_FIELDS(ChatMessagesContract, messages)
};
// Ids of messages that a moderator has deleted.
struct ChatDeleteMessagesContractWrapper {
    List<Text> messages;
    RECORD_FIELDS(ChatDeleteMessagesContractWrapper, messages)
};

// A player, as the chat knows him.
struct ChatUserContract : player::UserBasicContract {
    Text banDate;      // ISO 8601; empty when he isn't banned
    Text banReasonTag; // of a phrase; empty when the reason is free text
    Text banReason;
    std::uint32_t role = 0;
    RECORD_FIELDS(ChatUserContract, base<player::UserBasicContract>, banDate, banReasonTag, banReason, role)
};
struct ChatUsersVectorContract {
    List<ChatUserContract> users;
    RECORD_FIELDS(ChatUsersVectorContract, users)
};
// He has come to a chat, or left it.
struct ChatUserUpdate {
    static constexpr int ACTIVITY_JOIN = 1;
    static constexpr int ACTIVITY_LEAVE = 2;
    static constexpr int ACTIVITY_BANNED = 3;
    static constexpr int ACTIVITY_UNBANNED = 4;
    int activity = 0;
    Maybe<ChatUserContract> user;
    RECORD_FIELDS(ChatUserUpdate, activity, user)
};
// Those with whom the player has talked in private.
struct PrivateChatUserContract : player::UserBasicContract {
    bool online = false;
    std::uint32_t role = 0;
    RECORD_FIELDS(PrivateChatUserContract, base<player::UserBasicContract>, online, role)
};
struct PrivateChatUsersVectorContract {
    List<PrivateChatUserContract> users;
    RECORD_FIELDS(PrivateChatUsersVectorContract, users)
};
// The answer of "getBanReasons": tags; their keys say nothing.
struct ReasonsViolationChatContract {
    Json banReasons;
    RECORD_FIELDS(ReasonsViolationChatContract, banReasons)
};

} // namespace poker::chat
