#pragma once

#include <string>

#include "engine/base/DateTime.h"

namespace Veskar::Game::Timer {

/// A countdown by the wall clock that can be paused and extended. The calls that change it tell whether they did.
struct ITimer {
    virtual ~ITimer() = default;

    virtual const std::string& Name() const = 0;
    /// Unset until it is started.
    virtual DateTime StartTime() const = 0;
    virtual TimeSpan Duration() const = 0;
    /// Unset unless it is paused.
    virtual DateTime PausedSince() const = 0;
    /// The sum of the pauses that are over.
    virtual TimeSpan TimePaused() const = 0;
    virtual DateTime Now() const = 0;
    virtual bool IsUtcTime() const = 0;

    TimeSpan TimeElapsed() const {
        return Started() ? (Paused() ? PausedSince() : Now()) - StartTime() - TimePaused() : TimeSpan::Zero();
    }
    /// Negative after the expiry.
    TimeSpan TimeRemaining() const { return Duration() - TimeElapsed(); }
    /// Unset before the start and during a pause.
    DateTime ExpiryTime() const {
        return Started() && !Paused() ? StartTime() + TimePaused() + Duration() : DateTime();
    }

    bool Started() const { return StartTime().IsSet(); }
    bool Paused() const { return PausedSince().IsSet(); }
    /// Only once more than the duration has elapsed.
    bool Expired() const { return Started() && TimeElapsed() > Duration(); }
    bool Running() const { return Started() && !Paused() && !Expired(); }

    virtual bool SetDuration(TimeSpan duration) = 0;
    /// Leaves earlier pauses as they are: `Reset` first to start afresh.
    virtual bool Start() = 0;
    virtual bool Pause() = 0;
    virtual bool Resume() = 0;
    /// Forgets all but the duration.
    virtual void Reset() = 0;
    virtual void Destroy() = 0;
    virtual std::string DebugString() const = 0;
};

struct TimerUtils {
    /// Adds to a timer that runs or is paused, and starts any other afresh.
    static void InitializeOrExtendTimer(ITimer& timer, TimeSpan duration) {
        if (timer.Running() || timer.Paused()) {
            timer.SetDuration(timer.Duration() + duration);
            return;
        }
        timer.Reset();
        timer.SetDuration(duration);
        timer.Start();
    }
};

}  // namespace Veskar::Game::Timer
