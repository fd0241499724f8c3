#include "runtime/Globalization.h"

#include <unicode/currunit.h>
#include <unicode/datefmt.h>
#include <unicode/dcfmtsym.h>
#include <unicode/decimfmt.h>
#include <unicode/numfmt.h>
#include <unicode/smpdtfmt.h>
#include <unicode/timezone.h>
#include <unicode/ucurr.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <cmath>
#include <map>

namespace poker {

namespace {

icu::UnicodeString toUnicode(std::string_view text) {
    return icu::UnicodeString::fromUTF8(
        icu::StringPiece(text.data(), static_cast<std::int32_t>(text.size())));
}
std::string toText(const icu::UnicodeString& unicode) {
    std::string text;
    return unicode.toUTF8String(text);
}

icu::Locale localeOf(const std::string& identifier) {
    if (identifier.empty() || identifier == "i-default") return icu::Locale::getDefault();
    UErrorCode status = U_ZERO_ERROR;
    const icu::Locale locale = icu::Locale::forLanguageTag(identifier, status);
    return U_SUCCESS(status) ? locale : icu::Locale::getRoot(); // formatters can't be made for a bad one
}

} // namespace

std::string toUpperCase(std::string_view text) {
    return toText(toUnicode(text).toUpper(icu::Locale::getRoot()));
}

std::vector<std::string> matchLocales(const std::vector<std::string>& wanted,
                                      const std::vector<std::string>& available) {
    // The same language, whatever the region; the device's order decides between several.
    std::vector<std::string> matches;
    for (const std::string& device : wanted) {
        const std::string language = localeOf(device).getLanguage();
        for (const std::string& locale : available) {
            const bool isSame = language == localeOf(locale).getLanguage();
            if (isSame && std::find(matches.begin(), matches.end(), locale) == matches.end())
                matches.push_back(locale);
        }
    }
    return matches;
}

LocaleParts partsOfLocale(const std::string& identifier) {
    const icu::Locale locale = localeOf(identifier);
    return {locale.getLanguage(), locale.getScript(), locale.getCountry(), locale.getVariant(),
            locale.isRightToLeft() != 0};
}

struct NumberFormat::Implementation {
    std::unique_ptr<icu::NumberFormat> format;
};

NumberFormat::NumberFormat(const std::string& locale) : own_(std::make_unique<Implementation>()) {
    UErrorCode status = U_ZERO_ERROR;
    own_->format.reset(icu::NumberFormat::createInstance(localeOf(locale), UNUM_DECIMAL, status));
    own_->format->setRoundingMode(icu::NumberFormat::kRoundHalfUp);
    own_->format->setGroupingUsed(true);
    if (auto* decimal = dynamic_cast<icu::DecimalFormat*>(own_->format.get())) {
        decimal->setMinimumGroupingDigits(1); // some locales write four digits without a separator
        if (decimal->getGroupingSize() <= 0) decimal->setGroupingSize(3); // and one groups nothing at all
        icu::DecimalFormatSymbols symbols(*decimal->getDecimalFormatSymbols());
        if (symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol).isEmpty()) {
            symbols.setSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol, ".");
            decimal->setDecimalFormatSymbols(symbols);
        }
    }
}
NumberFormat::~NumberFormat() = default;

std::string NumberFormat::format(double value, int fractionDigits) const {
    own_->format->setMinimumFractionDigits(0);
    own_->format->setMaximumFractionDigits(fractionDigits);
    icu::UnicodeString text;
    return toText(own_->format->format(value, text));
}

struct CurrencyFormat::Implementation {
    std::unique_ptr<icu::NumberFormat> format;
};

CurrencyFormat::CurrencyFormat(const std::string& identifier) : own_(std::make_unique<Implementation>()) {
    UErrorCode status = U_ZERO_ERROR;
    icu::Locale locale = localeOf(identifier);
    locale.addLikelySubtags(status); // a language alone has no currency, its likely country has
    status = U_ZERO_ERROR;
    own_->format.reset(icu::NumberFormat::createInstance(locale, UNUM_CURRENCY_ISO, status));
    code_ = toText(own_->format->getCurrency());
}
CurrencyFormat::~CurrencyFormat() = default;

std::string CurrencyFormat::format(double value, bool hasTrailingZeros) const {
    own_->format->setMaximumFractionDigits(2);
    own_->format->setMinimumFractionDigits(hasTrailingZeros ? 2 : 0);
    icu::UnicodeString text;
    return toText(own_->format->format(value, text));
}

struct DateFormat::Implementation {
    icu::Locale locale;
    std::map<std::pair<int, int>, std::unique_ptr<icu::DateFormat>> byStyle;
    std::map<std::string, std::unique_ptr<icu::DateFormat>> byPattern;

    static std::string format(icu::DateFormat& format, double date, bool isUTC) {
        if (!std::isfinite(date)) return ""; // a date that is missing
        format.adoptTimeZone(isUTC ? icu::TimeZone::getGMT()->clone() : icu::TimeZone::createDefault());
        icu::UnicodeString text;
        return toText(format.format(date, text));
    }
};

DateFormat::DateFormat(const std::string& locale) : own_(std::make_unique<Implementation>()) {
    own_->locale = localeOf(locale);
}
DateFormat::~DateFormat() = default;

std::string DateFormat::format(double date, DateStyle dateStyle, DateStyle timeStyle, bool isUTC) const {
    if (dateStyle == DateStyle::NONE && timeStyle == DateStyle::NONE) return "";
    const auto styleOf = [](DateStyle style) {
        return style == DateStyle::NONE     ? icu::DateFormat::kNone
               : style == DateStyle::SHORT  ? icu::DateFormat::kShort
               : style == DateStyle::MEDIUM ? icu::DateFormat::kMedium
                                            : icu::DateFormat::kLong;
    };
    auto& format = own_->byStyle[{static_cast<int>(dateStyle), static_cast<int>(timeStyle)}];
    if (!format) {
        format.reset(
            icu::DateFormat::createDateTimeInstance(styleOf(dateStyle), styleOf(timeStyle), own_->locale));
    }
    return Implementation::format(*format, date, isUTC);
}

std::string DateFormat::format(double date, const std::string& pattern, bool isUTC) const {
    auto& format = own_->byPattern[pattern];
    if (!format) {
        UErrorCode status = U_ZERO_ERROR;
        format = std::make_unique<icu::SimpleDateFormat>(toUnicode(pattern), own_->locale, status);
    }
    return Implementation::format(*format, date, isUTC);
}

} // namespace poker
