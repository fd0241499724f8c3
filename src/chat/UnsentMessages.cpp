#include "chat/UnsentMessages.h"

#include <algorithm>

#include "chat/PrivateChatService.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/text/OneLine.h"
#include "foundation/text/StringUtil.h"
#include "player/user/UserService.h"

namespace poker::chat {

void UnsentMessages::initialize() {
    // Somebody else may sign in there.
    eventDispatcher->listen(foundation::ApplicationEvent::SHOW_SOCIAL_AUTH_PANEL, this,
                            [this] { texts_.clear(); });
    chats->addMessageSignal.add(
        bind(this, [this](const Ref<PrivateTopic>& topic, const Ref<ChatMessageModel>& message) {
            onShown(*topic, *message);
        }));
}

void UnsentMessages::keep(const Text& partnerId, const Text& text) {
    if (foundation::StringUtil::trim(text).empty()) return;
    texts_[std::string(partnerId)].emplace_back(text);
    kept.dispatch();
}

std::string UnsentMessages::take(const Text& partnerId) {
    std::vector<std::string>& texts = texts_[std::string(partnerId)];
    if (texts.empty()) return "";
    std::string latest = std::move(texts.back());
    texts.pop_back();
    return latest;
}

// A message that was given up may arrive all the same, as after a lost connection.
void UnsentMessages::onShown(const PrivateTopic& topic, const ChatMessageModel& message) {
    if (!players->isApplicationGlobalUserId(message.sender().globalUserId)) return;
    std::vector<std::string>& texts = texts_[std::string(topic.globalUserId())];
    const auto arrived = std::ranges::find_if(
        texts, [&](const std::string& text) { return message.message() == foundation::oneLine(text); });
    if (arrived != texts.end()) texts.erase(arrived);
}

} // namespace poker::chat
