#include "market/billing/AppStoreExtension.h"

namespace poker::market {

Ref<AppStoreExtension>& AppStoreExtension::instance() {
    static Ref<AppStoreExtension> extension = make<AppStoreExtension>();
    return extension;
}

} // namespace poker::market
