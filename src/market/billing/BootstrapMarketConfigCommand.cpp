/*
 * Asks the factory for the store and drops the result, so missing settings throw here.
 */
#include "market/billing/BootstrapMarketConfigCommand.h"

#include "foundation/properties/ApplicationProperties.h"
#include "market/billing/BillingFactory.h"

namespace poker::market {

void BootstrapMarketConfigCommand::execute() {
    BillingFactory::getManager(*properties);
}

} // namespace poker::market
