#pragma once

#include "foundation/storage/StorageManager.h"
#include "market/billing/IInAppBillingManager.h"

namespace poker::market {

// Purchases that couldn't be delivered, by their products. A restore takes them last: what the server refuses
// for ever must not stand in the way of the others.
class RefusedPurchases final : public Object {
public:
    using Purchases = IInAppBillingManager::Purchases;
    // The refused ones at the end, that of the latest refusal behind all.
    Purchases last(Purchases purchases) const;
    void remember(const Text& productId);
    void forget(const Text& productId);

private:
    List<Text> read() const;

    foundation::StorageManager storage_{"market"};
};

} // namespace poker::market
