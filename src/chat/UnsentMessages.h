#pragma once

#include <map>

#include "foundation/models/Model.h"
#include "kernel/Signal.h"

namespace poker::player {
class UserService;
}

namespace poker::chat {

class ChatMessageModel;
class PrivateChatService;
class PrivateTopic;

// What the player has written in private conversations and not sent, and messages that haven't arrived. Each
// conversation gets its own texts back into its field, one after the other, also after a lost connection.
class UnsentMessages final : public foundation::Model {
public:
    void initialize() override;

    // Blanks alone are no text.
    void keep(const Text& partnerId, const Text& text);
    // The latest one of this conversation, which is no longer kept then; empty if there is none.
    std::string take(const Text& partnerId);

    Signal<> kept;

private:
    void onShown(const PrivateTopic& topic, const ChatMessageModel& message);

    Inject<PrivateChatService> chats;
    Inject<player::UserService> players;
    std::map<std::string, std::vector<std::string>> texts_; // by partners; the latest last
};

} // namespace poker::chat
