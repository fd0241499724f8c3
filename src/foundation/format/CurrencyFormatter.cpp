#include "foundation/format/CurrencyFormatter.h"

#include <memory>

#include "foundation/text/StringUtil.h"
#include "runtime/Globalization.h"

namespace poker::foundation {

namespace {
std::unique_ptr<CurrencyFormat>& theFormat() {
    static std::unique_ptr<CurrencyFormat> format;
    if (!format) format = std::make_unique<CurrencyFormat>("i-default");
    return format;
}
} // namespace

void CurrencyFormatter::setLocaleID(const std::string& locale) {
    theFormat() = std::make_unique<CurrencyFormat>(locale);
}

std::string CurrencyFormatter::format(double value, bool trailingZeros) {
    return theFormat()->format(value, trailingZeros);
}

std::string CurrencyFormatter::formatCurrencyISOCode(double value, const std::string& currencyISOCode,
                                                     bool trailingZeros) {
    std::string text = format(value, trailingZeros);
    const std::string& own = theFormat()->currencyCode();
    if (const std::size_t place = text.find(own); place != std::string::npos) {
        text.replace(place, own.size(), currencyISOCode);
    }
    return StringUtil::trim(text);
}

} // namespace poker::foundation
