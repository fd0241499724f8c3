#pragma once

#include "kernel/Text.h"

namespace poker::player {

// What the lower layers ask of the signed-in player's model.
class ISignedInUser {
public:
    virtual ~ISignedInUser() = default;
    virtual Text globalUserId() const = 0;
    virtual void setGlobalUserId(const Text& id) = 0;
    // None until the player's data has come.
    virtual Text nickName() const = 0;
};

} // namespace poker::player
