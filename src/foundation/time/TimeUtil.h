#pragma once

#include "kernel/Text.h"

namespace poker::foundation {

// Units of time, and the date texts that the server sends. Dates are milliseconds since 1 January 1970 UTC.
class TimeUtil {
public:
    static constexpr double MILLISECONDS_IN_SECOND = 1000;
    static constexpr double MILLISECONDS_IN_MINUTE = 60000;
    static constexpr double MILLISECONDS_IN_HOUR = 3600000;
    static constexpr double MILLISECONDS_IN_DAY = 86400000;
    static constexpr double SECONDS_IN_MINUTE = 60;

    static constexpr double getSecondsFromMilliseconds(double ms) { return ms / MILLISECONDS_IN_SECOND; }
    static constexpr double getHoursFromMilliseconds(double ms) { return ms / MILLISECONDS_IN_HOUR; }
    static constexpr double getDaysFromMilliseconds(double ms) { return ms / MILLISECONDS_IN_DAY; }
    static constexpr double getSecondsFromMinutes(double minutes) { return minutes * SECONDS_IN_MINUTE; }
    static constexpr double getMillisecondsFromSeconds(double s) { return s * MILLISECONDS_IN_SECOND; }
    static constexpr double getMillisecondsFromMinutes(double m) { return m * MILLISECONDS_IN_MINUTE; }
    static constexpr double getMillisecondsFromHours(double h) { return h * MILLISECONDS_IN_HOUR; }
    static constexpr double getMillisecondsFromDays(double d) { return d * MILLISECONDS_IN_DAY; }

    // "2019-09-19T16:59:15Z" or "20190919T165915Z". Always read as UTC: a zone and a fraction of a second are
    // ignored, a part that is missing is 0. Throws an ArgumentError when there is no text.
    static double parseDateFromISO8601(const Text& text);
    // "20190919T165915Z"
    static std::string formatBasicDateTimeIntoISO8601(double date);

    // The server's date as the player reads it, in local time: see DateTimeFormatter for styles and patterns.
    static std::string formatDateFromISO8601(const Text& dateISO, std::string_view dateStyle = "short",
                                             std::string_view timeStyle = "none", const Text& pattern = {});
    // The time alone when the date is today by the server's clock, else the date and the time.
    static std::string formatDateTimeStamp(double date);
};

} // namespace poker::foundation
