#include "framework/wallclock/WallClockTime.h"

#include <algorithm>

#include "framework/wallclock/WallClockService.h"

namespace Veskar::Framework::WallClock {

TimeSpan IWallClockTime::TimeRemaining() const {
    const DateTime target = TargetTime();
    return std::max(target - WallClock().GetClockLocalOrUtc(target.Kind()), TimeSpan::Zero());
}

WallClockTime::WallClockTime(WallClockService& wallClockService, DateTime targetTime)
    : _wallClockService(wallClockService), _targetTime(targetTime) {}

MonitoredWallClockTime::MonitoredWallClockTime(WallClockTime time, bool needsTicked)
    : _time(std::move(time)), _isWaiting(!_time.Expired()) {
    if (_isWaiting) _time.WallClock().InternalAddMonitor(*this, needsTicked);
}

void MonitoredWallClockTime::Dispose() {
    TickedEvent.Clear();
    ExpiredEvent.Clear();
    _isWaiting = false;
}

}  // namespace Veskar::Framework::WallClock
