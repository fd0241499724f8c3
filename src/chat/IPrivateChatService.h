#pragma once

#include "kernel/Signal.h"

namespace poker::chat {

// What others write to the player alone.
class IPrivateChatService {
public:
    virtual ~IPrivateChatService() = default;
    virtual std::size_t unreadMessageCount() const = 0;

    // After each of them the count may be another.
    Signal<> addMessageSignal;
    Signal<> deleteMessagesSignal;
    Signal<> readAllSignal;
};

} // namespace poker::chat
