#include "services/connectivityservice/QoS.h"

#include <algorithm>

namespace Veskar::Core::ConnectivityService {
namespace {

template <class T>
void AddValue(std::vector<T>& list, T value, int capacity) {
    if (!list.empty() && std::ssize(list) >= capacity) list.erase(list.begin());
    list.push_back(value);
}

}  // namespace

void QoS::AddReading(std::int64_t timeMilliseconds, int retryCount, std::int64_t timeoutLimit) {
    AddValue(_retryCounts, retryCount, _rollingSampleCount);
    AddValue(_timerMillisecondsValues, timeMilliseconds, _rollingSampleCount);

    std::int64_t sum = 0;
    for (const std::int64_t time : _timerMillisecondsValues)
        sum += timeoutLimit > 0 ? std::min(time, timeoutLimit) : time;
    _averageTimerMilliseconds = sum / std::ssize(_timerMillisecondsValues);
}

}  // namespace Veskar::Core::ConnectivityService
