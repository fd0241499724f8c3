#include "foundation/time/CurrentDateTimeUtil.h"

#include <cmath>

#include "foundation/format/DateTimeFormatter.h"
#include "kernel/Loop.h"
#include "kernel/Number.h"
#include "kernel/Trace.h"

namespace poker::foundation {

namespace {

// Whole milliseconds since the application started.
double readCounter() {
    return std::floor(Loop::current().time());
}

Callback<std::string_view> logFunction = &trace;

void log(const std::string& line) {
    logFunction("[CurrentDateTimeUtil] " + line);
}
void log(const char* name, double value) {
    log(name + Any(value).text());
}

struct ServerClock {
    ServerClock() {
        log("localeDateTimeUTC: ", startDate);
        log("dateTimeStamp: ", startCounter);
    }

    double startDate = Loop::current().wallTime();
    double startCounter = readCounter();
    double tick = startCounter;
    double lastCounter = NaN;

    double stamp = NaN;
    double stampTick = NaN;
    double correction = 0;
    double defaultCorrection = 1000;
    double bound = 10000;
};

Maybe<ServerClock> theClock;

ServerClock& serverClock() {
    if (!theClock) theClock.emplace();
    return *theClock;
}

double checked(double milliseconds) {
    if (std::isnan(milliseconds)) throw Error("Value is NaN");
    if (milliseconds < 0) throw Error("Value must be greater than zero");
    return milliseconds;
}

} // namespace

void CurrentDateTimeUtil::updateTimeTick() {
    ServerClock& clock = serverClock();
    const double counter = readCounter();
    if (std::isnan(clock.lastCounter)) {
        clock.tick = counter;
    } else if (const double passed = counter - clock.lastCounter; passed > 0 && passed < clock.bound) {
        clock.tick += passed;
    }
    clock.lastCounter = counter;
}

double CurrentDateTimeUtil::getServerDateTime() {
    const ServerClock& clock = serverClock();
    if (std::isnan(clock.stamp)) throw Error("Server dateTime is NaN");
    return clock.stamp + (clock.tick - clock.stampTick) - clock.correction;
}

std::string CurrentDateTimeUtil::toServerString() {
    return DateTimeFormatter::format(getServerDateTime(), "medium", "medium");
}
std::string CurrentDateTimeUtil::toServerUTCString() {
    return DateTimeFormatter::formatUTC(getServerDateTime(), "medium", "medium");
}

double CurrentDateTimeUtil::getClientUTCDateTime() {
    const ServerClock& clock = serverClock();
    return clock.startDate + clock.tick - clock.startCounter;
}

double CurrentDateTimeUtil::serverUTCDateTime() {
    return serverClock().stamp;
}

void CurrentDateTimeUtil::setServerUTCDateTime(double date) {
    ServerClock& clock = serverClock();
    constexpr double LAST_DATE = 8.64e15; // that calendars know
    if (!(std::abs(date) <= LAST_DATE)) throw Error("Value is no date: " + Any(date).text());
    if (date == clock.stamp) return;
    const double clientDate = getClientUTCDateTime();
    clock.stamp = date;
    clock.stampTick = clock.tick;
    clock.correction = clientDate - date;
    if (std::abs(clock.correction) > clock.bound) {
        log("Warning! 'deltaTimeMilliseconds' more than " + Any(clock.bound).text() +
            " milliSeconds. New value is: " + Any(clock.defaultCorrection).text());
        clock.correction = clock.defaultCorrection;
    }
    log("clientUTCDateTime: ", clientDate);
    log("serverUTCDateTime: ", date);
    log("serverDateTimeStamp: ", clock.stampTick);
    log("deltaTimeMilliseconds: ", clock.correction);
}

double CurrentDateTimeUtil::defaultDeltaTimeMilliseconds() {
    return serverClock().defaultCorrection;
}
void CurrentDateTimeUtil::setDefaultDeltaTimeMilliseconds(double milliseconds) {
    serverClock().defaultCorrection = checked(milliseconds);
}
double CurrentDateTimeUtil::boundaryValueDeltaTimeMilliseconds() {
    return serverClock().bound;
}
void CurrentDateTimeUtil::setBoundaryValueDeltaTimeMilliseconds(double milliseconds) {
    serverClock().bound = checked(milliseconds);
}

void CurrentDateTimeUtil::setLogFunction(Callback<std::string_view> log) {
    logFunction = std::move(log);
}

void CurrentDateTimeUtil::restart() {
    theClock.reset();
}

} // namespace poker::foundation
