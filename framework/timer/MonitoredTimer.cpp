/*
 * Passes calls on to the wrapped timer and raises an event when a change succeeded. Expiry raises
 * nothing by itself: somebody has to keep calling `CheckForExpiry`, and a latch holds it to one
 * announcement until the next `Start` or `Reset`.
 */
#include "framework/timer/MonitoredTimer.h"

#include "engine/base/Format.h"
#include "engine/base/Global.h"

namespace Veskar::Game::Timer {
namespace {

struct TimerIds {
    std::int64_t Next = 0;
};

}  // namespace

MonitoredTimer::MonitoredTimer(std::shared_ptr<ITimer> timer)
    : _id(Global<TimerIds>().Next++), _timer(std::move(timer)) {
    // The wrapped timer may be running already, in which case no start event will come to fill
    // this in.
    if (Running()) _cachedExpiryTime = ExpiryTime();
}

MonitoredTimer::ExpiryLatchState MonitoredTimer::CheckForExpiry() {
    if (_expiryLatch) return ExpiryLatchState::AlreadyExpired;
    if (!Expired()) return Running() ? ExpiryLatchState::WillExpire : ExpiryLatchState::WillNotExpire;
    // Set before the event: a handler may call `Start`, which clears the latch, and setting it
    // afterwards would undo that.
    _expiryLatch = true;
    TimerExpiredEvent.Raise(*this);
    return ExpiryLatchState::ExpiringNow;
}

bool MonitoredTimer::SetDuration(TimeSpan duration) {
    // A new duration leaves the latch alone, so extending a timer whose expiry was announced does
    // not announce it again.
    return _timer->SetDuration(duration) && Announce(TimerDurationChangedEvent);
}

bool MonitoredTimer::Start() {
    if (!_timer->Start()) return false;
    _expiryLatch = false;
    return Announce(TimerStartedEvent);
}

bool MonitoredTimer::Pause() {
    return _timer->Pause() && Announce(TimerPausedEvent);
}

bool MonitoredTimer::Resume() {
    return _timer->Resume() && Announce(TimerResumedEvent);
}

void MonitoredTimer::Reset() {
    _expiryLatch = false;
    _cachedExpiryTime = {};
    _timer->Reset();
}

std::string MonitoredTimer::DebugString() const {
    return Format("{0}  Expiry Latch {1}", _timer->DebugString(), _expiryLatch);
}

bool MonitoredTimer::Announce(const Event<MonitoredTimer&>& change) {
    // Refreshed before the event because handlers read it. During a pause `ExpiryTime()` is unset,
    // and so this becomes unset too.
    _cachedExpiryTime = ExpiryTime();
    change.Raise(*this);
    return true;
}

}  // namespace Veskar::Game::Timer
