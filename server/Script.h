#pragma once

#include <optional>
#include <string>
#include <vector>

#include "kernel/Json.h"

namespace poker::server {

// What a test wants of the next answer to an operation, of the next picture or answer of a network, or of the
// next step of the media server.
struct Script {
    std::string method; // of a picture or network: a part of the path, with a slash
    int times = 1;      // -1: from now on
    bool isDropped = false;
    bool isLost = false; // the work is done, but nobody hears of it, or hears the body instead
    bool isHeld = false; // until release()
    bool isFailed = false;
    double delay = 0;
    std::optional<Json> body;
    bool isCut = false;     // not of an operation, like the next
    bool isDamaged = false; // nor of the media server
};

// The first one for this, which has been played once more; without one all goes its way.
Script takeFrom(std::vector<Script>& scripts, const std::string& name);

} // namespace poker::server
