#pragma once

#include <string>

namespace poker::market {

// The window where chips and more are bought.
class IMarketPopup {
public:
    virtual ~IMarketPopup() = default;
    // On a page: "chips.caption".
    virtual void open(const std::string& page) = 0;
};

} // namespace poker::market
