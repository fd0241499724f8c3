#pragma once

#include "kernel/Text.h"

namespace poker::video {

// Tells the player that another one had to leave the web-cam table.
class IVideoBanNotice {
public:
    virtual ~IVideoBanNotice() = default;
    virtual void onPlayerBanned(const Text& globalUserId) = 0;
};

} // namespace poker::video
