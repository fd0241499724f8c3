#pragma once

#include "kernel/Object.h"

namespace poker {

// One piece of work. What it waits for keeps it alive, also after it has reported its end; so a command that
// owns what it listens to (a timer, a file saver) lets go of it in the end, or they keep each other for ever.
class Command : public Object {
public:
    static constexpr bool livesWhileWaiting = true;
    virtual void execute() = 0;
};

} // namespace poker
