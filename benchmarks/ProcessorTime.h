#pragma once

// Milliseconds spent on a processor, of which a busy machine changes little.

#include <ctime>

namespace Orvane {

inline double MillisecondsOn(clockid_t clock) {
    timespec now;
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
}

inline double ThreadMilliseconds() {
    return MillisecondsOn(CLOCK_THREAD_CPUTIME_ID);
}

/// Of all threads together, as if the machine had one core. Software drawing has a thread for each.
inline double ProcessMilliseconds() {
    return MillisecondsOn(CLOCK_PROCESS_CPUTIME_ID);
}

}  // namespace Orvane
