#pragma once

#include "foundation/logging/ApplicationLogManager.h"

namespace poker::foundation {

// The one logger of the whole connection layer, whose classes are made without the injector.
class ConnectionLoggerWrapper {
public:
    static Ref<ILogger> instance() { return ApplicationLogManager::getLogger<ConnectionLoggerWrapper>(); }
};

} // namespace poker::foundation
