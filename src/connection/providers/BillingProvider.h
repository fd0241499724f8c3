#pragma once

#include "connection/messaging/Provider.h"

namespace poker::connection {

// The market's products and the purchases made in stores.
class BillingProvider final : public Provider {
public:
    static constexpr const char* NAME = "BillingProvider";

    BillingProvider() : Provider(NAME, "billing_provider") {}

    RequestBuilder getProductsConfig(const Text& socialNetType) {
        return send("getAllGoods", {{"socialNetType", socialNetType}});
    }
    RequestBuilder getSaleProductsConfig(const Text& socialNetType) {
        return send("getSaleGoodsNew", {{"socialNetType", socialNetType}});
    }
    RequestBuilder getOldSaleProductsConfig(const Text& socialNetType) {
        return send("getSaleGoods", {{"socialNetType", socialNetType}});
    }
    RequestBuilder getCurrentActions() { return send("getCurrentAction"); }
    RequestBuilder verifyGooglePayment(const Text& packageName, const Text& productId, const Text& token,
                                       const Text& orderId) {
        return send(
            "verifyGooglePayment",
            {{"packageName", packageName}, {"productId", productId}, {"token", token}, {"orderId", orderId}});
    }
    RequestBuilder verifyIosPayment(const Text& receipt) {
        return send("verifyIosPayment", {{"receipt", receipt}});
    }
    RequestBuilder verifyAmazonPayment(const Text& receiptId, const Text& userId) {
        return send("verifyAmazonPayment", {{"receiptId", receiptId}, {"userId", userId}});
    }
    RequestBuilder verifySamsungPayment(const Text& purchaseId) {
        return send("verifySamsungPayment", {{"purchaseID", purchaseId}});
    }
    RequestBuilder verifyPayment(const Text& signedRequest) {
        return send("verifyPayment", {{"signedRequest", signedRequest}});
    }
    ListenerBuilder currencyObtainListener() { return getListener(CURRENCY_OBTAIN); }

private:
    // What the server calls its pushes.
    enum Push { CURRENCY_OBTAIN = 1 };
};

} // namespace poker::connection
