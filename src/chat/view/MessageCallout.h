#pragma once

#include "chat/view/ChatContentPopup.h"
#include "kernel/EventDispatcher.h"
#include "kernel/Subject.h"
#include "mvc/Injector.h"

namespace poker::player {
class UserService;
}
namespace poker::popup {
class PopupManager;
}

namespace poker::chat {

class ChatMessageModel;

// Lies over the chat when a message is tapped, and does what the player chooses there. Each tab has its own,
// which closes with it:
//
//     Inject<MessageCallout> callout;
//     list.listen(Row::TAPPED, this, [this](const Ref<ChatMessageModel>& message) {
//         callout->open(message, MessageCallout::Chat::PRIVATE, *view->stage());
class MessageCallout final : public Object {
public:
    enum class Chat : std::uint8_t { TABLE, PRIVATE };

    ~MessageCallout() override { close(); }

    // Stays with the message, whatever comes to the chat meanwhile.
    void open(const Ref<ChatMessageModel>& message, Chat chat, GpuStage& stage);
    void close();

private:
    Inject<EventDispatcher> bus;
    Inject<popup::PopupManager> popups;
    Inject<player::UserService> users;
    Ref<ChatContentPopup> content_;
    Subject opening_{this};
};

} // namespace poker::chat
