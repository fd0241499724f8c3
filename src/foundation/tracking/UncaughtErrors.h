#pragma once

#include "kernel/Error.h"
#include "mvc/ILogger.h"

namespace poker::foundation {

// Reports what nobody caught. The program runs on, and an error that comes with every frame must not drown
// the log: the first of a run is logged as fatal, which also reaches the error tracker; the debug output
// shows the later ones.
class UncaughtErrors final : public Object {
public:
    // Listens to the current loop from now on.
    explicit UncaughtErrors(Ref<ILogger> logger);

    void trackUncaughtError(const Text& type, const Any& error);

private:
    void onError(const Ref<Error>& error);

    Ref<ILogger> logger_;
    bool isReported_ = false;
};

} // namespace poker::foundation
