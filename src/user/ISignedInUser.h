#pragma once

#include "kernel/Text.h"

namespace poker::user {

// What the lower layers ask of the signed-in player's model.
class ISignedInUser {
public:
    virtual ~ISignedInUser() = default;
    // None until the player's data has come.
    virtual Text nickName() const = 0;
};

} // namespace poker::user
