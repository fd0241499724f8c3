#pragma once

#include "kernel/Callback.h"

namespace poker::game {

// Asks the player how many chips he brings to the open table. His answer is GameEvent::ON_BUY_IN, with a
// BuyIn; a popup that something else closes gives none.
class IBuyInPopup {
public:
    virtual ~IBuyInPopup() = default;
    // closesAfterExpiry: after 15 seconds it declines by itself. onClosed is told once for each opening,
    // after the answer, however it ended.
    virtual void open(bool closesAfterExpiry, const Callback<>& onClosed) = 0;
    // Without an answer; nothing when it isn't open.
    virtual void close() = 0;
};

} // namespace poker::game
