#include "foundation/device/GooglePlayServices.h"

namespace poker::foundation {

Ref<GooglePlayServices>& GooglePlayServices::instance() {
    static Ref<GooglePlayServices> services = make<GooglePlayServices>();
    return services;
}

} // namespace poker::foundation
