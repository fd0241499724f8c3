#pragma once

#include "kernel/Signal.h"

namespace poker::chat {

// The chat of the open table, and those who are in it.
class ITableChat {
public:
    virtual ~ITableChat() = default;
    virtual void subscribe(int gameTableId) = 0;
    virtual void unSubscribe(int gameTableId) = 0;
    virtual std::size_t unreadMessageCount() const = 0;

    // After both the count may be another.
    Signal<> addMessageSignal;
    Signal<> readAllSignal;
};

} // namespace poker::chat
