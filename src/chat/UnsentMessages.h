#pragma once

#include <vector>

#include "foundation/models/Model.h"
#include "kernel/Signal.h"

namespace poker::player {
class UserService;
}

namespace poker::chat {

class ChatMessageModel;
class GameChatService;
class PrivateChatService;

struct UnsentMessage final : Object {
    enum State { BEGUN, SENT, GIVEN_UP, ARRIVED };

    UnsentMessage(const Text& partner, const Text& written) : partnerId(partner), text(written) {}
    const Text partnerId; // empty: it is for the table
    const std::string text;
    State state = BEGUN;
};

// The player's messages until they show in their chats. Private ones that are given up, and texts that he has
// only begun, come back into the fields of their conversations, also after a lost connection.
class UnsentMessages final : public foundation::Model {
public:
    void initialize() override;

    // A message is sent, and followed as long as the sender keeps what this returns. Each line that shows in
    // a chat is the arrival of one message with its text: the oldest on its way, or else the oldest given up.
    Ref<UnsentMessage> follow(const Text& partnerId, const Text& text);
    // The server has taken this message. If its line has counted for another one with the same text, that one
    // hasn't arrived.
    void confirm(UnsentMessage& message);
    // The message is given up: its text comes back. It may still arrive.
    void keep(const Ref<UnsentMessage>& message);

    // What stands in the field when the player leaves this conversation comes first when he is back.
    void leave(const Text& partnerId, const std::string& written);
    // What the field shall show: what the player writes there, or else the oldest text that is kept.
    std::string textFor(const Text& partnerId, const std::string& written);
    // The field of the open conversation may have to show something else.
    Signal<> changed;

private:
    void onShown(const Text& partnerId, const ChatMessageModel& shown);
    // The first in this state that would show as this line.
    Ref<UnsentMessage> find(const Text& partnerId, const Text& line, UnsentMessage::State state) const;

    Inject<GameChatService> tableChat;
    Inject<PrivateChatService> privateChat;
    Inject<player::UserService> players;
    std::vector<Weak<UnsentMessage>> messages_; // in the order in which they come back
    std::vector<Ref<UnsentMessage>> kept_;
    Ref<UnsentMessage> inField_; // as long as the player doesn't change it
};

} // namespace poker::chat
