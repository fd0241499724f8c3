#include "market/billing/BootstrapMarketConfigCommand.h"

#include "market/billing/BillingFactory.h"

namespace poker::market {

void BootstrapMarketConfigCommand::execute() {
    injector->map<IInAppBillingManager>().toValue(BillingFactory::getManager());
}

} // namespace poker::market
