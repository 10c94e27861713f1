#pragma once

// Reads the device's clock once a second. On each new second it fires the timeouts that have come due, the local ones
// first, and then ticks those that still wait. It never runs backwards: when the device's clock is set back, it stands
// still until that has caught up. A timeout that a handler makes takes part from the next second on.

#include <optional>
#include <vector>

#include "framework/service/IService.h"
#include "framework/wallclock/ITimeService.h"
#include "framework/wallclock/WallClockTime.h"

namespace Veskar::Framework::WallClock {

class WallClockService final : public Service::IService,
                               public Service::IUpdateSubscriber,
                               public Referable,
                               public ITimeService {
public:
    WallClockService();

    DateTime ClockUtc() const override { return _clockUtc; }
    DateTime ClockLocal() const override { return _clockLocal; }
    DateTime GetClockLocalOrUtc(DateTimeKind kind) const {
        return kind == DateTimeKind::Local ? _clockLocal : _clockUtc;
    }

    TimeSpan DebugOffset() const { return _debugOffset; }
    /// Shifts the clock at the next update, backwards too.
    void SetDebugOffset(TimeSpan offset);

    /// An offset from UTC in place of the device's time zone, from the next second on.
    std::optional<TimeSpan> DebugOverrideTimeZone;

    void Update() override;

private:
    friend class MonitoredWallClockTime;

    using Monitor = Ref<MonitoredWallClockTime>;

    struct Registration {
        Monitor Timeout;
        bool NeedsTicked;
    };

    static bool IsWaiting(const Monitor& monitor) { return monitor && monitor->_isWaiting; }

    void InternalAddMonitor(MonitoredWallClockTime& monitor, bool needsTicked);
    /// False while the second is still the same.
    bool TickClock();
    void InsertOrRemoveTimeouts();
    static void FireTimeouts(const std::vector<Monitor>& timeouts, DateTime clock);
    void TickMonitors();

    DateTime _clockUtc;
    DateTime _clockLocal;
    std::vector<Monitor> _timeoutsLocal;  // the earliest first
    std::vector<Monitor> _timeoutsUtc;
    std::vector<Monitor> _ticked;
    std::vector<Registration> _added;
    TimeSpan _debugOffset;
    bool _isDebugOffsetDirty = false;
};

}  // namespace Veskar::Framework::WallClock
