#pragma once

#include <ctime>

namespace poker {

inline double secondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// Of this thread: what others do on the machine doesn't count.
inline double cpuSeconds() {
    return secondsOf(CLOCK_THREAD_CPUTIME_ID);
}

} // namespace poker
