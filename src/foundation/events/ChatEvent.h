#pragma once

#include "kernel/Event.h"

namespace poker::foundation {

// Chat messages, board users, black list, private chat.
class ChatEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<ChatEvent> SEND_MESSAGE{"send_message"};
    static constexpr EventName<ChatEvent> SEND_MESSAGE_TO_RECEIVER{"send_message_to_receiver"};
    static constexpr EventName<ChatEvent> ON_BOARD_USER_JOIN{"on_chat_user_join"};
    static constexpr EventName<ChatEvent> ON_BOARD_USER_LEAVE{"on_chat_user_leave"};
    static constexpr EventName<ChatEvent> ON_ADD_USER_TO_BLACKLIST{"on_add_user_to_blacklist"};
    static constexpr EventName<ChatEvent> SEND_PRIVATE_MESSAGE{"send_private_message"};
    static constexpr EventName<ChatEvent> OPEN_PRIVATE_CHAT_POPUP{"open_private_chat_popup"};
};

} // namespace poker::foundation
