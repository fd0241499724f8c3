#pragma once

#include <vector>

#include "foundation/device/DeviceExtension.h"
#include "kernel/EventDispatcher.h"
#include "kernel/Number.h"

namespace poker::market {

// A payment that the App Store holds until it is finished. The receipt is not for logs.
struct AppStoreTransaction {
    Text identifier;
    Text receipt;
};

struct AppStoreProduct {
    Text identifier;
    double price = NaN;
    Text priceLocale; // "en_US@currency=USD"
};

struct AppStoreNews {
    Text error;
    std::vector<AppStoreProduct> products;
    std::vector<AppStoreTransaction> transactions;
};

class AppStoreEvent : public DataEvent {
public:
    using DataEvent::DataEvent;
    using Name = EventName<AppStoreEvent, AppStoreNews>;

    static constexpr Name PRODUCTS_SUCCEEDED{"products_succeeded"};
    static constexpr Name PRODUCTS_FAILED{"products_failed"};
    static constexpr Name PURCHASE_SUCCEEDED{"purchase_succeeded"};
    static constexpr Name PURCHASE_CANCELLED{"purchase_cancelled"};
    static constexpr Name PURCHASE_FAILED{"purchase_failed"};
    static constexpr Name FINISH_SUCCEEDED{"finish_succeeded"}; // with its transaction
};

// The phone's native extension for the App Store.
class AppStoreExtension : public foundation::DeviceExtension<AppStoreExtension, EventDispatcher> {
public:
    virtual bool isSupported() const { return false; }
    // Events tell what becomes of these.
    virtual void requestProducts(const std::vector<Text>& /*ids*/) {}
    virtual void makePurchase(const Text& /*productId*/) {}
    virtual void finishTransaction(const Text& /*identifier*/) {}
    virtual std::vector<AppStoreTransaction> pendingTransactions() { return {}; }
    // Whether the program may go on while another one is in front.
    virtual void setRunsInBackground(bool) {}
};

} // namespace poker::market
