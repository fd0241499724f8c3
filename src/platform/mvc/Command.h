#pragma once

#include "kernel/Object.h"

namespace poker {

// One piece of work. What it waits for keeps it alive, also after it has reported its end.
class Command : public Object {
public:
    static constexpr bool livesWhileWaiting = true;
    virtual void execute() = 0;
};

} // namespace poker
