#pragma once

#include <cstdint>
#include <optional>
#include <vector>

namespace Veskar::Core::ConnectivityService {

/// Quality of service: the round-trip times of the latest exchanges, in milliseconds.
class QoS {
public:
    explicit QoS(int rollingAverageSamples) : _rollingSampleCount(rollingAverageSamples) {}

    void Restart() { *this = QoS(_rollingSampleCount); }
    /// In the new average no time counts for more than `timeoutLimit`; 0 sets no limit.
    void AddReading(std::int64_t timeMilliseconds, int retryCount, std::int64_t timeoutLimit);

    /// None before the first reading.
    std::optional<std::int64_t> TryGetQoSAverage() const { return _averageTimerMilliseconds; }
    /// Oldest first, and in step with each other.
    const std::vector<std::int64_t>& QoSValues() const { return _timerMillisecondsValues; }
    const std::vector<int>& RetryCounts() const { return _retryCounts; }

private:
    int _rollingSampleCount;
    std::vector<std::int64_t> _timerMillisecondsValues;
    std::vector<int> _retryCounts;
    std::optional<std::int64_t> _averageTimerMilliseconds;
};

}  // namespace Veskar::Core::ConnectivityService
