#pragma once

#include "chat/records/ChatContracts.h"
#include "kernel/Signal.h"

namespace poker::chat {

// Something that the player has read or not.
class IReading {
public:
    virtual ~IReading() = default;
    virtual bool isRead() const = 0;
    virtual void setRead(bool isRead) = 0;
};

class ChatMessageModel final : public Object, public IReading {
public:
    explicit ChatMessageModel(const ChatMessageContract& record) : record_(record) {}

    const Text& id() const { return record_.id; }
    std::uint32_t kind() const { return record_.kind; }
    const Text& message() const { return record_.message; }
    const Text& timestamp() const { return record_.timestamp; } // ISO 8601
    player::UserBasicContract sender() const { return record_.sender.value_or(player::UserBasicContract()); }
    const Maybe<player::UserBasicContract>& receiver() const { return record_.receiver; }

    bool isRead() const override { return isRead_; }
    void setRead(bool isRead) override { isRead_ = isRead; }

    // A moderator's text takes its place, for good.
    bool isDeleted() const noexcept { return isDeleted_; }
    void deleteMessage(const Text& newMessage) {
        if (isDeleted_) return;
        record_.message = newMessage;
        isDeleted_ = true;
        changed.dispatch();
    }
    Signal<> changed;

private:
    ChatMessageContract record_;
    bool isRead_ = false;
    bool isDeleted_ = false;
};

} // namespace poker::chat
