#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"

namespace Veskar::Framework::WallClock {

class WallClockService;

/// A moment to wait for. A local one is measured by the local clock, any other by UTC.
struct IWallClockTime {
    virtual ~IWallClockTime() = default;

    virtual WallClockService& WallClock() const = 0;
    virtual DateTime TargetTime() const = 0;

    /// Never negative.
    TimeSpan TimeRemaining() const;
    bool Expired() const { return TimeRemaining() == TimeSpan::Zero(); }
    std::strong_ordering CompareTo(const IWallClockTime& other) const { return TargetTime() <=> other.TargetTime(); }
    std::string ToString() const { return TimeRemaining().ToString(); }
};

class WallClockTime final : public IWallClockTime {
public:
    WallClockTime(WallClockService& wallClockService, DateTime targetTime);

    WallClockService& WallClock() const override { return *_wallClockService; }
    DateTime TargetTime() const override { return _targetTime; }

private:
    Ref<WallClockService> _wallClockService;
    DateTime _targetTime;
};

/// Tells when its moment has come, and of every second until then if it `needsTicked`. One made for a moment that has
/// passed tells nothing. Destroying it is as good as disposing of it.
class MonitoredWallClockTime final : public IWallClockTime, public Referable {
public:
    explicit MonitoredWallClockTime(WallClockTime time, bool needsTicked = true);
    MonitoredWallClockTime(const MonitoredWallClockTime&) = delete;
    MonitoredWallClockTime& operator=(const MonitoredWallClockTime&) = delete;

    WallClockService& WallClock() const override { return _time.WallClock(); }
    DateTime TargetTime() const override { return _time.TargetTime(); }

    /// Drops all handlers and leaves the wall clock.
    void Dispose();

    /// Also raised once right before `ExpiredEvent`, whatever `needsTicked` said.
    Event<MonitoredWallClockTime&> TickedEvent;
    Event<MonitoredWallClockTime&> ExpiredEvent;

private:
    friend class WallClockService;

    WallClockTime _time;
    bool _isWaiting = false;
};

}  // namespace Veskar::Framework::WallClock
