#pragma once

#include <cstdint>

/// When the next attempt is allowed after failure number `attemptNumber`, the first being 1. Times are seconds of
/// `Clock::RunningTime`, which nobody can set. No number of failures overflows, and where the minimum exceeds the
/// maximum, the maximum holds.
namespace Veskar::Core::CommunicationServices::Utils::BackOffFunctions {

/// After step × n seconds.
double LinearBackOff(double lastAttemptTime, std::uint32_t attemptNumber, std::int64_t minTimeInSeconds,
                     std::int64_t maxTimeInSeconds, std::int64_t stepTimeInSeconds);

/// After minimum × 2ⁿ seconds.
double ExponentialBackOff(double lastAttemptTime, std::uint32_t attemptNumber, std::int64_t minTimeInSeconds,
                          std::int64_t maxTimeInSeconds);

/// After a whole number of seconds drawn from 0 up to, not including, base × 2ⁿ.
double FullJitterBackOff(double lastAttemptTime, std::uint32_t attemptNumber, std::int64_t baseDelay,
                         std::int64_t maxTimeInSeconds);

}  // namespace Veskar::Core::CommunicationServices::Utils::BackOffFunctions
