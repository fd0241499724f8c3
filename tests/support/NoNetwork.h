#pragma once

#include "player/friends/ISocialFriends.h"

namespace poker {

// Who has signed in as a guest has no friends from elsewhere.
struct NoNetwork final : Object, player::ISocialFriends {
    std::string socialNetType() const override { return "GUEST"; }
    Promise<std::vector<Text>> getMyFriends() override {
        return make<Deferred<std::vector<Text>>>()->promise();
    }
};

} // namespace poker
