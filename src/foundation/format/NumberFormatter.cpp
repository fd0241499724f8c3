#include "foundation/format/NumberFormatter.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>

#include "foundation/text/StringUtil.h"
#include "foundation/utils/MathUtil.h"
#include "kernel/Error.h"
#include "kernel/Number.h"
#include "runtime/Globalization.h"

namespace poker::foundation {

namespace {

constexpr std::array SUFFIXES{"", "K", "M", "B", "T", "P", "E", "Z", "Y"};

std::unique_ptr<NumberFormat>& theFormat() {
    static std::unique_ptr<NumberFormat> format;
    return format;
}
const NumberFormat& format() {
    if (!theFormat()) theFormat() = std::make_unique<NumberFormat>("i-default");
    return *theFormat();
}

const char* suffix(std::size_t thousands) {
    return SUFFIXES[std::min(thousands, SUFFIXES.size() - 1)];
}

std::string withPlainSpaces(const std::string& text) {
    return StringUtil::replaceAll(StringUtil::nbspToSpaces(text), "\u202F",
                                  " "); // French groups with a narrow one
}

} // namespace

void NumberFormatter::setLocaleID(const std::string& locale) {
    theFormat() = std::make_unique<NumberFormat>(locale);
}

std::string NumberFormatter::format(double value, int maxDigits) {
    if (maxDigits < 3) throw ArgumentError("Invalid maxDigits count");
    if (!(value > 0)) return "0";
    value = std::min(value, std::numeric_limits<double>::max());
    const int digits = value < 1 ? 0 : MathUtil::digitsCount(value);
    if (digits <= maxDigits) return withPlainSpaces(poker::foundation::format().format(value, 0));

    std::size_t thousands = 1;
    double scaled = value / 1000;
    while (scaled >= 1000 && thousands + 1 < SUFFIXES.size()) {
        scaled /= 1000;
        ++thousands;
    }
    const int fraction = std::clamp(maxDigits - MathUtil::digitsCount(scaled), 0, 3);
    return withPlainSpaces(poker::foundation::format().format(scaled, fraction)) + suffix(thousands);
}

std::string NumberFormatter::formatWithoutSeparators(double value) {
    const std::size_t thousands = (numberText(std::floor(value + 0.5)).size() - 1) / 3;
    const double scaled = std::floor(value / std::pow(1000.0, static_cast<double>(thousands)) + 0.5);
    return numberText(scaled) + suffix(thousands);
}

std::string NumberFormatter::arabicToRoman(unsigned value) {
    static constexpr const char* DIGITS[4][10] = {
        {"", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX"},
        {"", "X", "XX", "XXX", "XL", "L", "LX", "LXX", "LXXX", "XC"},
        {"", "C", "CC", "CCC", "CD", "D", "DC", "DCC", "DCCC", "CM"},
        {"", "M", "MM", "MMM", "", "", "", "", "", ""}};
    std::string roman;
    for (const auto& place : DIGITS) {
        roman.insert(0, place[value % 10]);
        value /= 10;
    }
    return roman;
}

double NumberFormatter::specify(double value, double offset) {
    const bool isOnBoundary = value != 0 && std::isfinite(value) && std::fmod(std::abs(value), 0.5) == 0;
    return isOnBoundary ? value + offset : value;
}

} // namespace poker::foundation
