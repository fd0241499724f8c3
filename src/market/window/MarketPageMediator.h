#pragma once

#include "kernel/Subject.h"
#include "market/MarketService.h"
#include "mvc/Mediator.h"

namespace poker::popup {
class BaseView;
}

namespace poker::market {

class IInAppBillingManager;
class PlayMarketBillingError;

// Starts the market for a page that sells its products. If the market can't start, the page says why; on a
// phone it tries again when the player comes back, as he may have mended it.
class MarketPageMediator : public Mediator {
public:
    void initialize() override { start(); }

protected:
    virtual popup::BaseView& page() const = 0;
    virtual void onStarted() = 0;
    // One at a time: whoever taps twice buys once.
    void buy(const Ref<MarketProductModel>& product) {
        if (!market->isBuying) market->purchase(product);
    }

    Inject<MarketService> market;
    Inject<ILogger> logger;

private:
    void start();
    void onFailed(const Ref<Error>& error);
    const char* explain(const PlayMarketBillingError& error) const;

    Inject<IInAppBillingManager, LATE> billing; // its settings come with the start
    Subject start_{this};
    Subject return_{this}; // of the player
};

} // namespace poker::market
