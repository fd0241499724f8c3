#include "market/billing/BootstrapMarketConfigCommand.h"

#include "foundation/properties/ApplicationProperties.h"
#include "market/billing/BillingFactory.h"
#include "market/billing/MockBillingManager.h"
#include "market/billing/TellPaymentCommand.h"

namespace poker::market {

void BootstrapMarketConfigCommand::execute() {
    const auto simulated = BillingFactory::getManager(*properties).as<MockBillingManager>();
    if (!simulated) return;
    simulated->onPaid = bind(commands.get(), [map = commands.get()](const Text& productId) {
        map->run<TellPaymentCommand>(payload(productId).withName("productId"));
    });
}

} // namespace poker::market
