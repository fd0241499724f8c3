#include "chat/view/ChatView.h"

#include "chat/ChatEvent.h"
#include "chat/GameChatService.h"
#include "chat/view/ChatMessageRow.h"
#include "foundation/events/ApplicationEvent.h"
#include "kit/PopUpLayer.h"
#include "popup/CloseViewManager.h"

namespace poker::chat {

namespace {
constexpr double NEW_MESSAGE_APPEARENCE_DURATION = 0.5;
constexpr double ROW_GAP = 2.5;
} // namespace

ChatView::ChatView() {
    const auto people = make<Button>("", "theme_style_name_button_chat_private");
    people->listen(ControlEvent::TRIGGERED, this, &ChatView::showUserListPopup);
    messages_ = add(make<MessageList>(NEW_MESSAGE_APPEARENCE_DURATION));
    messages_->setArrangement({.gap = ROW_GAP});
    messages_->showIn<ChatViewListItemRenderer>();
    add(people, {.left = 0, .bottom = 0});
    input_ = add(make<InputComponent>(phrase("popups.onGameInformer.chat.prompt")),
                 {.left = 1, .after = people, .right = 0, .bottom = 0});
    messages_->setPlace({.left = 0, .right = 0, .top = 0, .bottom = 2, .above = input_});
}

void ChatView::showUserListPopup() {
    PopUpLayer::of(*stage()).addCentered(users_, true);
    popup::CloseViewManager::getInstance().mapView(*users_, bind(this, [this](DisplayObject&) {
        closeUserListPopup();
        input_->closeSmilePanel();
    }));
}

void ChatViewMediator::initialize() {
    controls::provideRows<ChatMessageRendererDataProvider>(view->messages(), *injector);
    view->validate(); // the list has no size before
    view->messages().showMessages(chat->topic().messages());
    view->messages().listen(ChatViewListItemRenderer::TAPPED, this,
                            [this](const Ref<ChatMessageModel>& message) {
                                callout->open(message, MessageCallout::Chat::TABLE, *view->stage());
                            });
    view->input().listen(InputComponent::BUTTON_SEND_TRIGGERED, this, &ChatViewMediator::send);
    bus->listen(ChatEvent::SEND_MESSAGE_TO_RECEIVER, this,
                [this](const player::UserBasicContract& receiver) { view->input().setReceiver(receiver); });
    // Another table, or the same one after a lost connection: its chat begins anew.
    bus->listen(foundation::ApplicationEvent::CREATE_GAME, this, [this] {
        view->closeUserListPopup();
        view->messages().showMessages(chat->topic().messages());
    });
    chat->topic().addMessageSignal.add(bind(this, &ChatViewMediator::onNewMessage));
    chat->topic().deleteMessagesSignal.add(
        bind(this, [this](const TopicMessages::Messages& gone) { view->messages().removeMessages(gone); }));
    chat->topic().markTopicAsRead();
}

void ChatViewMediator::destroy() {
    view->messages().removeAllMessages();
    view->closeUserListPopup();
}

void ChatViewMediator::onNewMessage(const Ref<ChatMessageModel>& message) {
    chat->topic().markTopicAsRead();
    view->messages().addNewMessage(message);
}

void ChatViewMediator::send() {
    InputComponent& input = view->input();
    if (chat->sendMessage(input.text(), input.receiver())) input.clear();
}

} // namespace poker::chat
