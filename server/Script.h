#pragma once

#include <optional>
#include <string>

#include "kernel/Json.h"

namespace poker::server {

// What a test wants of the next answer to an operation, of the next picture, or of the media server.
struct Script {
    std::string method; // of a picture: a part of its path, with a slash
    int times = 1;      // -1: from now on
    bool isDropped = false;
    bool isLost = false; // the work is done, but nobody hears of it, or hears the body instead
    bool isHeld = false; // until release()
    bool isFailed = false;
    double delay = 0;
    std::optional<Json> body;
    bool isCut = false;     // breaks off the line
    bool isDamaged = false; // pictures only
};

} // namespace poker::server
