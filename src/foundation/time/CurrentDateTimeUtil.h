#pragma once

#include "kernel/Callback.h"

namespace poker::foundation {

// The client's copy of the server's clock. The server's time sets it, the frames advance it: what the player
// does to the device's clock never moves it, and it stands still while the application is suspended. Then the
// keep-alive begins a new session, which sets it anew.
//
// Dates are milliseconds since 1 January 1970 UTC.
class CurrentDateTimeUtil {
public:
    // The server's time now. Throws an Error before the first time stamp.
    static double getServerDateTime();
    static double getServerDateTimeSeconds() { return getServerDateTime() / 1000; }

    // The same to read, in local time and in UTC.
    static std::string toServerString();
    static std::string toServerUTCString();

    // The time by the device's clock as it was at the start.
    static double getClientUTCDateTime();
    static double getClientUTCDateTimeSeconds() { return getClientUTCDateTime() / 1000; }

    // Called once per frame.
    static void updateTimeTick();

    // The last time stamp of the server, as received.
    static double serverUTCDateTime();
    static void setServerUTCDateTime(double date);

    // What is subtracted when the measured difference between the clocks is out of bounds.
    static double defaultDeltaTimeMilliseconds();
    static void setDefaultDeltaTimeMilliseconds(double milliseconds);
    // The largest difference that is believed, and the shortest gap between frames that is not counted.
    static double boundaryValueDeltaTimeMilliseconds();
    static void setBoundaryValueDeltaTimeMilliseconds(double milliseconds);

    // Who gets the diagnostic lines: at first the debug output; none silences them.
    static void setLogFunction(Callback<std::string_view> log);

    // Forgets everything, as a new process would: for tests.
    static void restart();
};

} // namespace poker::foundation
