#include "foundation/Wiring.h"

#include "market/MarketService.h"
#include "market/purchases/RefusedPurchases.h"

namespace poker::market {

void wire(foundation::Wiring& to) {
    to.classes.singletons<MarketService, RefusedPurchases>();
}

} // namespace poker::market
