#pragma once

#include <string>

#include "kernel/Text.h"

namespace poker::foundation {

// Dates and times by style or by pattern. Styles are "none", "short", "medium" and "long"; a pattern goes
// before them.
struct DateTimeFormatter {
    static void setLocaleID(const std::string& locale);

    static std::string format(double date, std::string_view dateStyle = "short",
                              std::string_view timeStyle = "none", const Text& pattern = {});
    static std::string formatUTC(double date, std::string_view dateStyle = "short",
                                 std::string_view timeStyle = "none", const Text& pattern = {});
    static std::string patternFormat(double date, const std::string& pattern);
    static std::string patternFormatUTC(double date, const std::string& pattern);
    static std::string formatMillisecondsUTC(double milliseconds, std::string_view dateStyle = "short",
                                             std::string_view timeStyle = "none", const Text& pattern = {}) {
        return formatUTC(milliseconds, dateStyle, timeStyle, pattern);
    }
};

} // namespace poker::foundation
