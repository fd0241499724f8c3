/*
 * Makes the shared services on first use; the mutable reference lets them be replaced.
 */
#include "market/billing/GooglePlayServices.h"

namespace poker::market {

Ref<GooglePlayServices>& GooglePlayServices::instance() {
    static Ref<GooglePlayServices> services = make<GooglePlayServices>();
    return services;
}

} // namespace poker::market
