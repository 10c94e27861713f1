#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"
#include "framework/timer/ITimer.h"

namespace Veskar::Game::Timer {

/// Wraps a timer and announces what happens to it. Its expiry is announced once for each start.
class MonitoredTimer final : public ITimer, public std::enable_shared_from_this<MonitoredTimer> {
public:
    enum class ExpiryLatchState { WillNotExpire, WillExpire, ExpiringNow, AlreadyExpired };
    ORVANE_NESTED_ENUM(ExpiryLatchState, WillNotExpire, WillExpire, ExpiringNow, AlreadyExpired)

    explicit MonitoredTimer(std::shared_ptr<ITimer> timer);

    std::int64_t ID() const { return _id; }
    /// As of the last start, resumption or change of duration; unset after a pause or reset.
    DateTime CachedExpiryTime() const { return _cachedExpiryTime; }
    /// Raises `TimerExpiredEvent` if that is due.
    ExpiryLatchState CheckForExpiry();

    const std::string& Name() const override { return _timer->Name(); }
    DateTime StartTime() const override { return _timer->StartTime(); }
    TimeSpan Duration() const override { return _timer->Duration(); }
    DateTime PausedSince() const override { return _timer->PausedSince(); }
    TimeSpan TimePaused() const override { return _timer->TimePaused(); }
    DateTime Now() const override { return _timer->Now(); }
    bool IsUtcTime() const override { return _timer->IsUtcTime(); }

    bool SetDuration(TimeSpan duration) override;
    bool Start() override;
    bool Pause() override;
    bool Resume() override;
    /// Announces nothing.
    void Reset() override;
    void Destroy() override { _timer->Destroy(); }
    std::string DebugString() const override;

    Event<MonitoredTimer&> TimerStartedEvent;
    Event<MonitoredTimer&> TimerPausedEvent;
    Event<MonitoredTimer&> TimerResumedEvent;
    Event<MonitoredTimer&> TimerExpiredEvent;
    Event<MonitoredTimer&> TimerDurationChangedEvent;

private:
    /// Always true.
    bool Announce(const Event<MonitoredTimer&>& change);

    std::int64_t _id;
    std::shared_ptr<ITimer> _timer;
    DateTime _cachedExpiryTime;
    bool _expiryLatch = false;
};

}  // namespace Veskar::Game::Timer
