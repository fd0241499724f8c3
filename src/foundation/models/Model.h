#pragma once

#include "kernel/EventDispatcher.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/ILogger.h"

namespace poker::foundation {

// Holds state, and tells its listeners of changes.
class Model : public EventDispatcher {
public:
    // Once the dependencies are filled.
    virtual void initialize() {}
    // When the model is let go of. Listeners, timers and answers end by themselves.
    virtual void destroy() {}

    void postConstruct() { initialize(); }
    void preDestroy() { destroy(); }

protected:
    Inject<Injector> injector;
    Inject<EventDispatcher> eventDispatcher;
    Inject<ILogger> logger;
    Inject<DirectCommandMap> directCommandMap;
};

} // namespace poker::foundation
