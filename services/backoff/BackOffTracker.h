#pragma once

// Remembers, key by key, how often something has failed in a row and when it may be tried again. It only answers:
// waiting and trying are its owner's business. Times are seconds of `Clock::RunningTime`.

#include <functional>
#include <limits>
#include <unordered_map>

#include "services/backoff/BackOffFunctions.h"

namespace Veskar::Core::CommunicationServices::Utils {

using BackOffFunction = std::function<double(double lastAttemptTime, std::uint32_t attemptNumber)>;

/// A key that is a null pointer is never tracked.
template <class Key>
class BackOffTracker {
public:
    explicit BackOffTracker(BackOffFunction backOffFunction) : _backOffFunction(std::move(backOffFunction)) {}

    static BackOffTracker CreateBackOffTrackerLinear(std::int64_t minTimeInSeconds, std::int64_t maxTimeInSeconds,
                                                     std::int64_t stepTimeInSeconds) {
        return BackOffTracker([=](double last, std::uint32_t attempt) {
            return BackOffFunctions::LinearBackOff(last, attempt, minTimeInSeconds, maxTimeInSeconds,
                                                   stepTimeInSeconds);
        });
    }
    static BackOffTracker CreateBackOffTrackerExponential(std::int64_t minTimeInSeconds,
                                                          std::int64_t maxTimeInSeconds) {
        return BackOffTracker([=](double last, std::uint32_t attempt) {
            return BackOffFunctions::ExponentialBackOff(last, attempt, minTimeInSeconds, maxTimeInSeconds);
        });
    }
    static BackOffTracker CreateBackOffTrackerFullJitter(std::int64_t minTimeInSeconds, std::int64_t maxTimeInSeconds) {
        return BackOffTracker([=](double last, std::uint32_t attempt) {
            return BackOffFunctions::FullJitterBackOff(last, attempt, minTimeInSeconds, maxTimeInSeconds);
        });
    }

    void TrackAttemptFailed(const Key& key, double timeOfFailure) {
        if (IsMissing(key)) return;
        AttemptInfo& info = _failedAttempts[key];
        info.NextAttemptTime = _backOffFunction(timeOfFailure, ++info.AttemptNumber);
    }
    void TrackAttemptSuccessful(const Key& key) { RemoveTracker(key); }
    void RemoveTracker(const Key& key) { _failedAttempts.erase(key); }

    bool HasAttempted(const Key& key) const { return _failedAttempts.contains(key); }
    bool CanMakeAttempt(const Key& key, double time) const { return GetTimeToNextAttempt(key) < time; }
    std::uint32_t GetAttemptsCount(const Key& key) const { return InfoOf(key).AttemptNumber; }
    /// The moment after which an attempt is allowed, not a duration; long past for a key that has not failed.
    double GetTimeToNextAttempt(const Key& key) const { return InfoOf(key).NextAttemptTime; }

private:
    struct AttemptInfo {
        double NextAttemptTime = -std::numeric_limits<double>::infinity();
        std::uint32_t AttemptNumber = 0;
    };

    static bool IsMissing(const Key& key) {
        if constexpr (requires { *key; }) return !key;
        return false;
    }

    AttemptInfo InfoOf(const Key& key) const {
        const auto found = _failedAttempts.find(key);
        return found == _failedAttempts.end() ? AttemptInfo() : found->second;
    }

    std::unordered_map<Key, AttemptInfo> _failedAttempts;
    BackOffFunction _backOffFunction;
};

}  // namespace Veskar::Core::CommunicationServices::Utils
