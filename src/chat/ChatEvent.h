#pragma once

#include "kernel/Event.h"
#include "kernel/Text.h"

namespace poker::player {
class UserBaseModel;
struct UserBasicContract;
} // namespace poker::player

namespace poker::chat {

class UserChatModel;

struct TableMessage {
    Text message;
    Text receiverGlobalId; // none: it is for everybody
    int gameTableId = 0;
};
struct PrivateMessage {
    Text message;
    Text receiverGlobalId;
};

// Chat messages, board users, black list, private chat.
class ChatEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<ChatEvent, TableMessage> SEND_MESSAGE{"send_message"};
    static constexpr EventName<ChatEvent, player::UserBasicContract> SEND_MESSAGE_TO_RECEIVER{
        "send_message_to_receiver"};
    static constexpr EventName<ChatEvent, Ref<UserChatModel>> ON_BOARD_USER_JOIN{"on_chat_user_join"};
    static constexpr EventName<ChatEvent, Ref<UserChatModel>> ON_BOARD_USER_LEAVE{"on_chat_user_leave"};
    static constexpr EventName<ChatEvent, Ref<UserChatModel>> ON_ADD_USER_TO_BLACKLIST{
        "on_add_user_to_blacklist"};
    static constexpr EventName<ChatEvent, PrivateMessage> SEND_PRIVATE_MESSAGE{"send_private_message"};
    static constexpr EventName<ChatEvent, Ref<player::UserBaseModel>> OPEN_PRIVATE_CHAT_POPUP{
        "open_private_chat_popup"};
};

} // namespace poker::chat
