#include "chat/view/MessageList.h"

namespace poker::chat {

void MessageList::showMessages(const TopicMessages::Messages& messages) {
    messages_->reset(messages);
    scrollToEnd();
}

void MessageList::addNewMessage(const Message& message) {
    const bool isReadingThere = maxVerticalScrollPosition() - verticalScrollPosition() < height() / 2;
    messages_->add(message);
    if (isReadingThere) scrollToEnd(scrollSeconds_);
}

void MessageList::removeMessages(const TopicMessages::Messages& messages) {
    for (const Message& gone : messages)
        messages_->removeFirst([&](const Message& shown) { return shown->id() == gone->id(); });
    scrollToEnd();
}

} // namespace poker::chat
