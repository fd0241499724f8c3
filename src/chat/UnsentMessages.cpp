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
    message->state = UnsentMessage::SENT;
    return message;
}

void UnsentMessages::confirm(UnsentMessage& message) {
    if (message.state == UnsentMessage::ARRIVED) return;
    if (const auto other = find(message.partnerId, foundation::oneLine(message.text), UnsentMessage::ARRIVED))
        other->state = UnsentMessage::SENT;
    message.state = UnsentMessage::ARRIVED;
}

void UnsentMessages::keep(const Ref<UnsentMessage>& message) {
    message->state = UnsentMessage::GIVEN_UP;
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
    if (isUnchanged && before->state != UnsentMessage::ARRIVED)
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
    Ref<UnsentMessage> message = find(partnerId, shown.message(), UnsentMessage::SENT);
    if (!message) message = find(partnerId, shown.message(), UnsentMessage::GIVEN_UP);
    if (!message) return;
    message->state = UnsentMessage::ARRIVED;
    std::erase(kept_, message);
    changed.dispatch();
}

Ref<UnsentMessage> UnsentMessages::find(const Text& partnerId, const Text& line,
                                        UnsentMessage::State state) const {
    for (const Weak<UnsentMessage>& each : messages_) {
        const Ref<UnsentMessage> message = each.lock();
        if (message && message->state == state && message->partnerId == partnerId &&
            foundation::oneLine(message->text) == line)
            return message;
    }
    return {};
}

} // namespace poker::chat
