#pragma once

namespace poker::chat {

// The chat of the open table, and those who are in it.
class ITableChat {
public:
    virtual ~ITableChat() = default;
    virtual void subscribe(int gameTableId) = 0;
    virtual void unSubscribe(int gameTableId) = 0;
};

} // namespace poker::chat
