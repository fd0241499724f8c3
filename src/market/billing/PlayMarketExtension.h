#pragma once

#include <vector>

#include "foundation/device/DeviceExtension.h"
#include "kernel/EventDispatcher.h"
#include "kernel/Number.h"

namespace poker::market {

// A purchase as Google Play tells it. It is not for logs: they name a purchase by its product.
struct PlayMarketPurchase : Object {
    enum class State {
        PURCHASING,
        DEFERRED,
        PURCHASED,
        FAILED,
        REFUNDED,
        REMOVED,
        NOT_ALLOWED,
        CANCELLED,
        RESTORED
    };

    Text productId;
    Text transactionId;
    Text transactionReceipt;
    State state = State::PURCHASING;

    bool isPaid() const noexcept { return state == State::PURCHASED || state == State::RESTORED; }
};

struct PlayMarketProduct {
    Text id;
    double price = NaN;
    Text currencyCode; // by ISO 4217
};

struct PlayMarketNews {
    Text message;
    Text errorCode;
    std::vector<PlayMarketProduct> products;
    std::vector<Ref<PlayMarketPurchase>> purchases;
};

class PlayMarketEvent : public DataEvent {
public:
    using DataEvent::DataEvent;
    using Name = EventName<PlayMarketEvent, PlayMarketNews>;

    static constexpr Name SETUP_SUCCEEDED{"setup_succeeded"};
    static constexpr Name SETUP_FAILED{"setup_failed"};
    static constexpr Name PRODUCTS_LOADED{"products_loaded"};
    static constexpr Name PRODUCTS_FAILED{"products_failed"};
    static constexpr Name PRODUCT_INVALID{"product_invalid"}; // the error code is the product's id
    static constexpr Name PURCHASES_UPDATED{"purchases_updated"};
    static constexpr Name PURCHASE_FAILED{"purchase_failed"};
    static constexpr Name RESTORE_SUCCEEDED{"restore_succeeded"};
    static constexpr Name RESTORE_FAILED{"restore_failed"};
    static constexpr Name CONSUME_SUCCEEDED{"consume_succeeded"};
    static constexpr Name CONSUME_FAILED{"consume_failed"};

    // As log lines show it: products only.
    std::string toString() const;
};

// The phone's native extension for Google Play.
class PlayMarketExtension : public foundation::DeviceExtension<PlayMarketExtension, EventDispatcher> {
public:
    virtual void initialize() {}
    virtual bool isSupported() const { return false; }
    virtual void cleanUp() {}
    virtual void dispose() {}

    // These answer whether the request has started; events tell what becomes of it.
    virtual bool setUp(const Text& /*publicKey*/) { return false; }
    virtual bool requestProducts(const std::vector<Text>& /*ids*/) { return false; }
    virtual bool makePurchase(const Text& /*productId*/) { return false; }

    virtual void finishPurchase(const PlayMarketPurchase&) {}
    virtual void consumePurchase(const Text& /*productId*/) {}
    virtual void restorePurchases() {}
    virtual std::vector<Ref<PlayMarketPurchase>> pendingPurchases() { return {}; }
};

} // namespace poker::market
