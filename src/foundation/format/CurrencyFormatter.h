#pragma once

#include <string>

namespace poker::foundation {

// Store prices, with two decimals.
struct CurrencyFormatter {
    static void setLocaleID(const std::string& locale);
    static std::string format(double value, bool trailingZeros = true);
    // With the store's own code or sign in the place of the locale's.
    static std::string formatCurrencyISOCode(double value, const std::string& currencyISOCode,
                                             bool trailingZeros = true);
};

} // namespace poker::foundation
