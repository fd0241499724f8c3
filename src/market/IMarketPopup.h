#pragma once

#include "kernel/Text.h"

namespace poker::market {

// What the market shows first.
struct MarketOpening {
    Text openPage;            // "chips.caption"; none: a running sale, or the chips
    bool checkAction = false; // a running sale comes before that page
    int exchangeType = 0;     // for the page "exchange.caption"
};

// The window where chips and more are bought.
class IMarketPopup {
public:
    virtual ~IMarketPopup() = default;
    virtual void open(const MarketOpening& opening = {}) = 0;
    virtual bool isOpen() const = 0;
};

} // namespace poker::market
