#pragma once

#include "foundation/commands/SequenceMacro.h"
#include "kernel/Promise.h"
#include "market/purchases/RefusedPurchases.h"
#include "mvc/ILogger.h"

namespace poker::connection {
class BillingProvider;
}

namespace poker::market {

class IInAppBillingManager;
class MarketService;
class PurchaseVerification;
struct ZoPurchase;

// What was paid and never delivered arrives now. Each run asks the store anew.
class RestoreTransactionCommandSequence final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    Inject<ILogger> logger;
};

// Asks the store for purchases of one kind, and delivers them. Nobody waits for the delivery.
class DeliverPurchasesCommand : public foundation::AsyncCommand {
public:
    using Purchases = std::vector<Ref<ZoPurchase>>;
    void execute() override;

protected:
    virtual Promise<Purchases> ask(MarketService& market) = 0;
    virtual const char* kind() const = 0;

private:
    void onPurchases(const Purchases& purchases);

    Inject<ILogger> logger;
    Inject<MarketService> market;
    Inject<DirectCommandMap> commands;
};
class StartRestoreTransactionCommand final : public DeliverPurchasesCommand {
    Promise<Purchases> ask(MarketService& market) override;
    const char* kind() const override { return "restore"; }
};
class StartPendingTransactionCommand final : public DeliverPurchasesCommand {
    Promise<Purchases> ask(MarketService& market) override;
    const char* kind() const override { return "pending"; }
};

struct PurchasesToDeliver {
    std::vector<Ref<ZoPurchase>> list;
};

// One after another. The first that fails ends it: the others wait for the next restore, which takes that one
// last.
class RestorePurchasesCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    Inject<ILogger> logger;
    Inject<RefusedPurchases> refused;
    InjectValue<PurchasesToDeliver> purchases;
};

class ConsumeRestoredPurchaseCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Inject<ILogger> logger;
    Inject<IInAppBillingManager> billing;
    Inject<connection::BillingProvider> provider;
    Inject<RefusedPurchases> refused;
    Inject<ZoPurchase> purchase;
    Ref<PurchaseVerification> verification_;
};

} // namespace poker::market
