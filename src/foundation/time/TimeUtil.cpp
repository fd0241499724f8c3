/*
 * Converts between the server's date texts and milliseconds, and words dates for the player.
 * Reading and writing count in UTC with std::chrono's calendar types and work in whole seconds.
 * The player's texts are left to DateTimeFormatter, which gets the milliseconds.
 */
#include "foundation/time/TimeUtil.h"

#include <charconv>
#include <chrono>
#include <cmath>
#include <cstdio>

#include "foundation/errors/Errors.h"
#include "foundation/format/DateTimeFormatter.h"
#include "foundation/time/CurrentDateTimeUtil.h"

namespace poker::foundation {

using namespace std::chrono;

double TimeUtil::parseDateFromISO8601(const Text& text) {
    if (text.isNone()) throw ArgumentError("There is no date to read");
    std::string digits = text;
    // Without separators both forms have the same fixed places: "2019-09-19T16:59:15Z" becomes
    // "20190919165915". What follows the fourteen digits is not read.
    std::erase_if(digits, [](char c) { return c == '-' || c == ':' || c == 'T' || c == 'Z'; });
    const auto read = [&](std::size_t start, std::size_t length, int otherwise = 0) {
        int value = otherwise;
        const std::string part = start < digits.size() ? digits.substr(start, length) : "";
        // Finding no digits, from_chars leaves the value alone, so the part keeps its default.
        std::from_chars(part.data(), part.data() + part.size(), value);
        return value;
    };
    // Parts out of their range carry over.
    const year_month firstMonth = year(read(0, 4)) / January;
    // Counts on from 1 January, so month 13 is January of the next year, and 31 February is 1
    // February plus 30 days: 3 March, or 2 March in a leap year.
    const sys_days day = sys_days(firstMonth / 1 + months(read(4, 2, 1) - 1)) + days(read(6, 2) - 1);
    const sys_seconds date = day + hours(read(8, 2)) + minutes(read(10, 2)) + seconds(read(12, 2));
    return static_cast<double>(date.time_since_epoch().count()) * MILLISECONDS_IN_SECOND;
}

std::string TimeUtil::formatBasicDateTimeIntoISO8601(double date) {
    if (!std::isfinite(date)) throw TimeError("The date is not a number");
    // Rounds to the earlier second, also before 1970: -1 gives 23:59:59 on 31 December 1969, where
    // a plain cast would give midnight.
    const sys_seconds instant(seconds(static_cast<std::int64_t>(std::floor(date / MILLISECONDS_IN_SECOND))));
    const sys_days day = floor<days>(instant);
    const year_month_day calendar(day);
    const hh_mm_ss time(instant - day);
    char text[40];
    std::snprintf(text, sizeof text, "%04d%02u%02uT%02d%02d%02dZ", static_cast<int>(calendar.year()),
                  static_cast<unsigned>(calendar.month()), static_cast<unsigned>(calendar.day()),
                  static_cast<int>(time.hours().count()), static_cast<int>(time.minutes().count()),
                  static_cast<int>(time.seconds().count()));
    return text;
}

std::string TimeUtil::formatDateFromISO8601(const Text& dateISO, std::string_view dateStyle,
                                            std::string_view timeStyle, const Text& pattern) {
    return DateTimeFormatter::format(parseDateFromISO8601(dateISO), dateStyle, timeStyle, pattern);
}

std::string TimeUtil::formatDateTimeStamp(double date) {
    // Compares calendar days, not elapsed time: 23:59 yesterday is not today, even at 00:01. Needs
    // the server's first time stamp, or getServerDateTime() throws.
    const auto localDay = [](double time) { return DateTimeFormatter::patternFormat(time, "yyyyMMdd"); };
    const bool isToday = localDay(date) == localDay(CurrentDateTimeUtil::getServerDateTime());
    return DateTimeFormatter::format(date, isToday ? "none" : "short", "short");
}

} // namespace poker::foundation
