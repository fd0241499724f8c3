#include "foundation/format/DateTimeFormatter.h"

#include <memory>

#include "kernel/Error.h"
#include "runtime/Globalization.h"

namespace poker::foundation {

namespace {

std::unique_ptr<DateFormat>& theFormat() {
    static std::unique_ptr<DateFormat> format;
    if (!format) format = std::make_unique<DateFormat>("i-default");
    return format;
}

DateStyle styleOf(std::string_view name) {
    if (name == "none") return DateStyle::NONE;
    if (name == "short") return DateStyle::SHORT;
    if (name == "medium") return DateStyle::MEDIUM;
    if (name == "long") return DateStyle::LONG;
    throw ArgumentError("There is no date style \"" + std::string(name) + "\"");
}

std::string formatIn(bool isUTC, double date, std::string_view dateStyle, std::string_view timeStyle,
                     const Text& pattern) {
    if (!pattern.isNone()) return theFormat()->format(date, pattern, isUTC);
    return theFormat()->format(date, styleOf(dateStyle), styleOf(timeStyle), isUTC);
}

} // namespace

void DateTimeFormatter::setLocaleID(const std::string& locale) {
    theFormat() = std::make_unique<DateFormat>(locale);
}

std::string DateTimeFormatter::format(double date, std::string_view dateStyle, std::string_view timeStyle,
                                      const Text& pattern) {
    return formatIn(false, date, dateStyle, timeStyle, pattern);
}
std::string DateTimeFormatter::formatUTC(double date, std::string_view dateStyle, std::string_view timeStyle,
                                         const Text& pattern) {
    return formatIn(true, date, dateStyle, timeStyle, pattern);
}
std::string DateTimeFormatter::patternFormat(double date, const std::string& pattern) {
    return theFormat()->format(date, pattern, false);
}
std::string DateTimeFormatter::patternFormatUTC(double date, const std::string& pattern) {
    return theFormat()->format(date, pattern, true);
}

} // namespace poker::foundation
