#pragma once

#include "kernel/Event.h"

namespace poker::market {

class MarketProductModel;

// What happens to purchases, and where the open market is to lead.
class MarketEvent : public DataEvent {
public:
    using DataEvent::DataEvent;

    static constexpr EventName<MarketEvent> ON_BUY_CHIPS{"on_buy_chips"};
    static constexpr EventName<MarketEvent> ON_BUY_COINS{"on_buy_coins"};
    static constexpr EventName<MarketEvent, Ref<MarketProductModel>> ON_PURCHASE_COMPLETE{
        "on_purchase_complete"};
};

} // namespace poker::market
