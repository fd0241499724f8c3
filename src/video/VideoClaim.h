#pragma once

#include "display/Bitmap.h"
#include "kernel/Text.h"

namespace poker::video {

// What a player reports of another one's camera.
struct VideoClaim {
    Text globalUserId;
    int tableId = 0;
    Bitmap picture; // what his camera showed
    Text reason{};  // "spam"; none until it is chosen
};

} // namespace poker::video
