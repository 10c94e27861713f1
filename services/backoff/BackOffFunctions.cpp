/*
 * Computes the time of the next allowed attempt as the last attempt plus a delay that depends on
 * the number of failures. The delay is worked out in double and clamped before use, so a high
 * attempt number cannot overflow. The jittered form uses the clamped value as the bound of a
 * random draw.
 */
#include "services/backoff/BackOffFunctions.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Random.h"

namespace Veskar::Core::CommunicationServices::Utils {
namespace {

/// Unlike the standard one, it bears a minimum above the maximum.
double Clamp(double value, double minimum, double maximum) {
    // The maximum is applied last and so wins: with minimum 10 and maximum 5, every value gives 5.
    return std::min(std::max(minimum, value), maximum);
}

/// Beyond 63 doublings even one second is more than any maximum.
double Doubled(double seconds, std::uint32_t times) {
    return std::ldexp(seconds, static_cast<int>(std::min(times, 63u)));
}

}  // namespace

double BackOffFunctions::LinearBackOff(double lastAttemptTime, std::uint32_t attemptNumber,
                                       std::int64_t minTimeInSeconds, std::int64_t maxTimeInSeconds,
                                       std::int64_t stepTimeInSeconds) {
    const double delay = static_cast<double>(stepTimeInSeconds) * attemptNumber;
    return lastAttemptTime + Clamp(delay, minTimeInSeconds, maxTimeInSeconds);
}

double BackOffFunctions::ExponentialBackOff(double lastAttemptTime, std::uint32_t attemptNumber,
                                            std::int64_t minTimeInSeconds, std::int64_t maxTimeInSeconds) {
    // With minimum 2 and maximum 60, failure 3 gives 2 × 8 = 16 seconds, and failure 5 gives 64,
    // cut to 60.
    const double delay = Doubled(minTimeInSeconds, attemptNumber);
    return lastAttemptTime + Clamp(delay, minTimeInSeconds, maxTimeInSeconds);
}

double BackOffFunctions::FullJitterBackOff(double lastAttemptTime, std::uint32_t attemptNumber, std::int64_t baseDelay,
                                           std::int64_t maxTimeInSeconds) {
    const double longest = Clamp(maxTimeInSeconds, 0, std::numeric_limits<int>::max());
    // Clamped before the cast, since converting a double beyond the range of int is undefined.
    // Base 1 and failure 3 give a bound of 8, if the maximum allows it.
    const int bound = static_cast<int>(Clamp(Doubled(baseDelay, attemptNumber), 0, longest));
    return lastAttemptTime + Random::Range(0, bound);
}

}  // namespace Veskar::Core::CommunicationServices::Utils
