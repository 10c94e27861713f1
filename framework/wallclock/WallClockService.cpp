#include "framework/wallclock/WallClockService.h"

#include <algorithm>

#include "engine/base/Clock.h"

namespace Veskar::Framework::WallClock {

WallClockService::WallClockService() {
    TickClock();
}

void WallClockService::SetDebugOffset(TimeSpan offset) {
    _debugOffset = offset;
    _isDebugOffsetDirty = true;
}

void WallClockService::Update() {
    if (!TickClock()) return;
    InsertOrRemoveTimeouts();
    FireTimeouts(_timeoutsLocal, _clockLocal);
    FireTimeouts(_timeoutsUtc, _clockUtc);
    TickMonitors();
}

void WallClockService::InternalAddMonitor(MonitoredWallClockTime& monitor, bool needsTicked) {
    _added.push_back({monitor, needsTicked});
}

bool WallClockService::TickClock() {
    const DateTime now = Clock::UtcNow() + _debugOffset;
    if (now < _clockUtc.AddSeconds(1) && !_isDebugOffsetDirty) return false;

    _clockUtc = DateTime(now.Ticks() - now.Ticks() % TimeSpan::TicksPerSecond);
    _clockLocal =
        _clockUtc.WithKind(DateTimeKind::Local) + DebugOverrideTimeZone.value_or(TimeZone::OffsetAt(_clockUtc));
    _isDebugOffsetDirty = false;
    return true;
}

void WallClockService::InsertOrRemoveTimeouts() {
    for (std::vector<Monitor>* list : {&_timeoutsLocal, &_timeoutsUtc, &_ticked}) {
        std::erase_if(*list, std::not_fn(IsWaiting));
    }

    for (const auto& [monitor, needsTicked] : _added) {
        if (!IsWaiting(monitor)) continue;
        const DateTime target = monitor->TargetTime();
        std::vector<Monitor>& timeouts = target.Kind() == DateTimeKind::Local ? _timeoutsLocal : _timeoutsUtc;
        const auto isEarlier = [&](const Monitor& other) { return other->TargetTime() < target; };
        timeouts.insert(std::ranges::partition_point(timeouts, isEarlier), monitor);
        if (needsTicked) _ticked.push_back(monitor);
    }
    _added.clear();
}

void WallClockService::FireTimeouts(const std::vector<Monitor>& timeouts, DateTime clock) {
    for (const Monitor& monitor : timeouts) {
        if (!IsWaiting(monitor)) continue;
        if (monitor->TargetTime() > clock) return;

        monitor->_isWaiting = false;
        monitor->TickedEvent.Raise(*monitor);
        if (monitor) monitor->ExpiredEvent.Raise(*monitor);
    }
}

void WallClockService::TickMonitors() {
    for (const Monitor& monitor : _ticked) {
        if (IsWaiting(monitor)) monitor->TickedEvent.Raise(*monitor);
    }
}

}  // namespace Veskar::Framework::WallClock
