#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace poker {

// What the device knows of languages. Locale identifiers are codes like "ru" or "pt-BR"; "i-default" is the
// device's own.
std::string toUpperCase(std::string_view text);

// The available locales that serve one of the wanted languages, best first.
std::vector<std::string> matchLocales(const std::vector<std::string>& wanted,
                                      const std::vector<std::string>& available);

struct LocaleParts {
    std::string language;
    std::string script;
    std::string region;
    std::string variant;
    bool isRightToLeft = false;
};
LocaleParts partsOfLocale(const std::string& identifier);

class NumberFormat {
public:
    explicit NumberFormat(const std::string& locale);
    ~NumberFormat();

    // Grouped, halves rounded up, without fraction digits that are zero.
    std::string format(double value, int fractionDigits) const;

private:
    struct Implementation;
    std::unique_ptr<Implementation> own_;
};

class CurrencyFormat {
public:
    explicit CurrencyFormat(const std::string& locale);
    ~CurrencyFormat();

    // The three letters of the currency that the locale implies; the texts carry them.
    const std::string& currencyCode() const noexcept { return code_; }
    std::string format(double value, bool hasTrailingZeros) const;

private:
    struct Implementation;
    std::unique_ptr<Implementation> own_;
    std::string code_;
};

enum class DateStyle { NONE, SHORT, MEDIUM, LONG };

class DateFormat {
public:
    explicit DateFormat(const std::string& locale);
    ~DateFormat();

    // Dates are milliseconds since 1 January 1970 UTC; texts are in the device's time zone or in UTC.
    std::string format(double date, DateStyle dateStyle, DateStyle timeStyle, bool isUTC) const;
    std::string format(double date, const std::string& pattern, bool isUTC) const;

private:
    struct Implementation;
    std::unique_ptr<Implementation> own_;
};

} // namespace poker
