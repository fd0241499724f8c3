#pragma once

#include "foundation/tracking/IErrorTracker.h"
#include "kernel/Object.h"

namespace poker::foundation {

class ErrorTrackerFactory {
public:
    // The one tracker of the program, made at the first call: a real one inside a web page.
    static const Ref<IErrorTracker>& getManager();
    // Puts another in its place; none has the next call make a new one. For tests.
    static void setManager(Ref<IErrorTracker> manager);
};

} // namespace poker::foundation
