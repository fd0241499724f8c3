#include "chat/UnsentMessages.h"

#include "chat/GameChatService.h"
#include "chat/PrivateChatService.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/text/OneLine.h"
#include "foundation/text/StringUtil.h"
#include "player/user/UserService.h"

namespace poker::chat {

void UnsentMessages::initialize() {
    // Somebody else may sign in there.
    eventDispatcher->listen(foundation::ApplicationEvent::SHOW_SOCIAL_AUTH_PANEL, this,
                            [this] { kept_.clear(); });
    tableChat->topic().addMessageSignal.add(
        bind(this, [this](const Ref<ChatMessageModel>& shown) { onShown("", *shown); }));
    privateChat->addMessageSignal.add(
        bind(this, [this](const Ref<PrivateTopic>& topic, const Ref<ChatMessageModel>& shown) {
            onShown(topic->globalUserId(), *shown);
        }));
}

Ref<UnsentMessage> UnsentMessages::follow(const Text& partnerId, const Text& text) {
    std::erase_if(messages_, [](const auto& message) { return !message; });
    Ref<UnsentMessage> message;
    if (inField_ && inField_->partnerId == partnerId && inField_->text == text) {
        message = std::exchange(inField_, nullptr); // sent again, it keeps its place
    } else {
        message = make<UnsentMessage>(partnerId, text);
        messages_.emplace_back(message);
    }
    message->isSent = true;
    return message;
}

void UnsentMessages::keep(const Ref<UnsentMessage>& message) {
    kept_.push_back(message);
    changed.dispatch();
}

void UnsentMessages::leave(const Text& partnerId, const std::string& written) {
    Ref<UnsentMessage> message = std::exchange(inField_, nullptr);
    if (foundation::StringUtil::trim(written).empty()) return;
    if (!message || message->text != written) message = make<UnsentMessage>(partnerId, written);
    std::erase_if(messages_, [&](const auto& other) { return other.get() == message.get(); });
    messages_.insert(messages_.begin(), message);
    kept_.push_back(message);
}

std::string UnsentMessages::textFor(const Text& partnerId, const std::string& written) {
    const Ref<UnsentMessage> before = std::exchange(inField_, nullptr);
    const bool isUnchanged = before && before->text == written;
    if (!written.empty() && !isUnchanged) return written;
    if (isUnchanged && !before->hasArrived)
        kept_.push_back(before); // an older one may have been given up since
    for (const Weak<UnsentMessage>& each : messages_) {
        const Ref<UnsentMessage> message = each.lock();
        if (!message || message->partnerId != partnerId || std::erase(kept_, message) == 0) continue;
        inField_ = message;
        return message->text;
    }
    return "";
}

void UnsentMessages::onShown(const Text& partnerId, const ChatMessageModel& shown) {
    if (!players->isApplicationGlobalUserId(shown.sender().globalUserId)) return;
    for (const Weak<UnsentMessage>& each : messages_) {
        const Ref<UnsentMessage> message = each.lock();
        if (!message || !message->isSent || message->hasArrived || message->partnerId != partnerId ||
            foundation::oneLine(message->text) != shown.message())
            continue;
        message->hasArrived = true;
        std::erase(kept_, message);
        return changed.dispatch();
    }
}

} // namespace poker::chat
