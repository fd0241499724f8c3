#include "foundation/logging/ApplicationLogManager.h"

namespace poker::foundation {

const Ref<ApplicationLogManager>& ApplicationLogManager::instance() {
    static const Ref<ApplicationLogManager> instance = make<ApplicationLogManager>();
    return instance;
}

} // namespace poker::foundation
