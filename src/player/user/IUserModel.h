#pragma once

#include "kernel/Signal.h"
#include "kernel/Text.h"

namespace poker::player {

// The least that is known of a player: lists of friends and of the best are made of it.
class IUserModel {
public:
    virtual ~IUserModel() = default;
    virtual Text globalUserId() const = 0;
    virtual bool isOnline() const = 0;
    virtual void setOnline(bool isOnline) = 0;
    virtual Signal<>& onlineChangeSignal() = 0;
};

} // namespace poker::player
