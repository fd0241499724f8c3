#include "foundation/device/IosExtension.h"

namespace poker::foundation {

Ref<IosExtension>& IosExtension::instance() {
    static Ref<IosExtension> extension = make<IosExtension>();
    return extension;
}

} // namespace poker::foundation
