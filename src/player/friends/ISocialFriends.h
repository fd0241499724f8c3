#pragma once

#include "kernel/Promise.h"

namespace poker::player {

// The network that the player has signed in with, as far as his friends are concerned.
class ISocialFriends {
public:
    virtual ~ISocialFriends() = default;
    virtual std::string socialNetType() const = 0;
    // The social ids of those who play too.
    virtual Promise<std::vector<Text>> getMyFriends() = 0;
};

} // namespace poker::player
