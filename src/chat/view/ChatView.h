#pragma once

#include "chat/view/ChatBoardUsersListPopupContent.h"
#include "chat/view/InputComponent.h"
#include "chat/view/MessageCallout.h"
#include "chat/view/MessageList.h"
#include "popup/frame/BaseView.h"

namespace poker::chat {

class GameChatService;

// The chat of the open table, a page of the inbox there.
class ChatView final : public popup::BaseView {
public:
    static constexpr const char* CAPTION = "chat.caption";

    ChatView();

    MessageList& messages() const { return *messages_; }
    InputComponent& input() const { return *input_; }
    // To choose whom a message is for.
    void showUserListPopup();
    void closeUserListPopup() { users_->close(); }

private:
    Ref<MessageList> messages_;
    Ref<InputComponent> input_;
    Ref<ChatBoardUsersListPopupContent> users_ = make<ChatBoardUsersListPopupContent>();
};

class ChatViewMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override;

private:
    void send();
    void onNewMessage(const Ref<ChatMessageModel>& message);

    Inject<ChatView> view;
    Inject<GameChatService> chat;
    Inject<Injector> injector;
    Inject<MessageCallout> callout;
};

} // namespace poker::chat
