#pragma once

#include "connection/messaging/Builders.h"
#include "connection/messaging/RequestCommand.h"
#include "market/records/MarketContracts.h"

namespace poker::connection {
class BillingProvider;
}
namespace poker::social {
class SocialService;
}

namespace poker::market {

// Asks the server once for goods, and settles who waits for them.
class GetGoodsCommand : public connection::RequestCommand<MarketProductsContract> {
public:
    void executeInternal() override;
    void dispatchComplete(bool isSuccessful, const Any& data = {}) override;

protected:
    virtual connection::RequestBuilder ask(const Text& socialNetType) = 0;
    void onError(const connection::OperationError& error) override;
    void onTimeOut() override;
    virtual Ref<Error> errorFor(const connection::OperationError& error) const = 0;
    virtual const char* timeOutText() const = 0;
    void succeed(const std::vector<MarketProductContract>& goods);

    Inject<connection::BillingProvider> provider;

private:
    Inject<social::SocialService> social;
    Inject<Deferred<std::vector<MarketProductContract>>> goods_;
    Text socialNetType_;
};

// Ordinary goods.
class GetProductsConfigFromServerCommand final : public GetGoodsCommand {
    connection::RequestBuilder ask(const Text& socialNetType) override;
    void onResult(const MarketProductsContract* answer) override;
    Ref<Error> errorFor(const connection::OperationError& error) const override;
    const char* timeOutText() const override { return "Get products time out"; }
};

// Goods on sale. There may be none.
class GetSaleProductsCommand final : public GetGoodsCommand {
    connection::RequestBuilder ask(const Text& socialNetType) override;
    void onResult(const MarketProductsContract* answer) override;
    Ref<Error> errorFor(const connection::OperationError& error) const override;
    const char* timeOutText() const override { return "time out"; }
};

} // namespace poker::market
