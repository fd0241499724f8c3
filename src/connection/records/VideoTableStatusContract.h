#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::connection {

// A table of the web-cam lobby.
struct VideoTableStatusContract {
    int tableId = 0;
    bool isEmpty = false; // nobody sits there now
    double minBlind = NaN;
    RECORD_FIELDS(VideoTableStatusContract, tableId, isEmpty, minBlind)
};

} // namespace poker::connection
