#include "chat/TopicMessages.h"

#include <algorithm>

#include "kernel/Error.h"

namespace poker::chat {

std::size_t TopicMessages::unreadMessageCount() const {
    return static_cast<std::size_t>(std::count_if(messages_.begin(), messages_.end(),
                                                  [](const auto& message) { return !message->isRead(); }));
}

void TopicMessages::setMessages(Messages messages) {
    messages_ = std::move(messages);
    unreadChanged.dispatch();
}

void TopicMessages::addNewMessage(const Ref<ChatMessageModel>& message) {
    if (getMessageById(message->id())) throw Error("Message already added");
    messages_.push_back(message);
    addMessageSignal.dispatch(message);
    unreadChanged.dispatch();
}

void TopicMessages::deleteMessages(const std::vector<Text>& messageIds, const Text& newMessage) {
    for (const Text& id : messageIds) {
        if (const Ref<ChatMessageModel> message = getMessageById(id)) message->deleteMessage(newMessage);
    }
}

void TopicMessages::deleteMessagesBySender(const Text& globalUserId) {
    Messages deleted;
    std::copy_if(messages_.begin(), messages_.end(), std::back_inserter(deleted),
                 [&](const auto& message) { return message->sender().globalUserId == globalUserId; });
    if (deleted.empty()) return;
    deleteMessagesSignal.dispatch(deleted);
    std::erase_if(messages_, [&](const auto& message) {
        return std::find(deleted.begin(), deleted.end(), message) != deleted.end();
    });
    unreadChanged.dispatch();
}

void TopicMessages::markTopicAsRead() {
    if (unreadMessageCount() == 0) return;
    for (const Ref<ChatMessageModel>& message : messages_)
        message->setRead(true);
    unreadChanged.dispatch();
}

Ref<ChatMessageModel> TopicMessages::getMessageById(const Text& id) const {
    for (const Ref<ChatMessageModel>& message : messages_) {
        if (message->id() == id) return message;
    }
    return {};
}

void TopicMessages::dispose() {
    addMessageSignal.removeAll();
    deleteMessagesSignal.removeAll();
    unreadChanged.removeAll();
}

} // namespace poker::chat
