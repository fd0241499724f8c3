/*
 * Defines the error that Google Play billing rejects with and the response codes the store reports
 * as text in its news.
 */
#pragma once

#include "foundation/errors/Errors.h"

namespace poker::market {

class PlayMarketBillingError : public ErrorKind<PlayMarketBillingError, foundation::DataError> {
public:
    // Lies outside the response codes below, so it can't be taken for an answer of the store.
    static constexpr int IS_NOT_SUPPORTED = -1000;
    explicit PlayMarketBillingError(Text message = "Market error", int id = 0)
        : ErrorKind(id, Any(), std::move(message)) {}
};

// Google's own.
struct PlayMarketBillingResponseCodes {
    static constexpr int OK = 0;
    // Turned into a cancelled PurchaseError by the manager's onPurchaseFailed.
    static constexpr int USER_CANCELED = 1;
    static constexpr int SERVICE_UNAVAILABLE = 2;
    static constexpr int BILLING_UNAVAILABLE = 3;
    static constexpr int ITEM_UNAVAILABLE = 4;
    static constexpr int DEVELOPER_ERROR = 5;
    static constexpr int ERROR = 6;
    static constexpr int ITEM_ALREADY_OWNED = 7;
    static constexpr int ITEM_NOT_OWNED = 8;
};

} // namespace poker::market
