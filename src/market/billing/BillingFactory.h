#pragma once

#include "market/billing/IInAppBillingManager.h"

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::market {

struct BillingFactory {
    // The one store of the run. Throws an Error when its settings are missing. A desktop has a simulated one,
    // which is closed in "production".
    static const Ref<IInAppBillingManager>& getManager(const foundation::ApplicationProperties& properties);
    // Forgets it, as a new process would: for tests.
    static void restart();
};

// The program's own page in the store of the device. Throws an EnvironmentError outside the application
// runtime.
struct MobileHelper {
    static void visitMarket(const foundation::ApplicationProperties& properties);
};

} // namespace poker::market
