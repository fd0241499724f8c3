#pragma once

#include <ctime>

namespace poker {

// Of this thread, in seconds: what others do on the machine doesn't count.
inline double cpuSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

} // namespace poker
