/*
 * Splits a timer into rules, found here, and storage, left to the derived class. The rules reach
 * the values only through virtual calls, so they hold wherever the values are kept.
 */
#pragma once

#include "framework/timer/ITimer.h"
#include "framework/wallclock/ITimeService.h"

namespace Veskar::Game::Timer {

/// The rules of a timer. A derived class keeps its four values, in a save for example.
class TimerBase : public ITimer {
public:
    TimerBase(std::string name, const Framework::WallClock::ITimeService& timeService, bool isUtcTime = true);

    const std::string& Name() const override { return _name; }
    // Not for a timer held by `TimerMonitoringService`, which files it under the name it had when
    // added.
    void SetName(std::string name) { _name = std::move(name); }
    DateTime Now() const override { return _isUtcTime ? _timeService.ClockUtc() : _timeService.ClockLocal(); }
    bool IsUtcTime() const override { return _isUtcTime; }

    bool SetDuration(TimeSpan duration) override;
    bool Start() override;
    bool Pause() override;
    bool Resume() override;
    void Reset() override;
    void Destroy() override {}
    std::string DebugString() const override;

protected:
    // After each `Store` call the matching getter has to return the new value, as `Resume` and the
    // calculations in `ITimer` read it back.
    virtual void StoreStartTime(DateTime startTime) = 0;
    virtual void StoreDuration(TimeSpan duration) = 0;
    virtual void StorePausedSince(DateTime pausedSince) = 0;
    virtual void StoreTimePaused(TimeSpan timePaused) = 0;

private:
    std::string _name;
    // Held by reference: the time service has to outlive the timer.
    const Framework::WallClock::ITimeService& _timeService;
    bool _isUtcTime;
};

}  // namespace Veskar::Game::Timer
