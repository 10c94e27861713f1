/*
 * Carries out the changes of a countdown by reading its values through the getters and writing
 * them through the `Store` methods. Nothing ticks: elapsed and remaining time are worked out from
 * the stored dates whenever they are asked for.
 */
#include "framework/timer/TimerBase.h"

#include "engine/base/Format.h"

namespace Veskar::Game::Timer {
namespace {

std::string Short(DateTime date) {
    return date.ToString("MM/dd/yyyy HH:mm");
}

std::string Short(TimeSpan span) {
    return (span < TimeSpan::Zero() ? "-" : "") + span.ToString(span.Days() != 0 ? "d:h:mm:ss" : "h:mm:ss");
}

}  // namespace

TimerBase::TimerBase(std::string name, const Framework::WallClock::ITimeService& timeService, bool isUtcTime)
    : _name(std::move(name)), _timeService(timeService), _isUtcTime(isUtcTime) {}

bool TimerBase::SetDuration(TimeSpan duration) {
    // False tells a caller such as `MonitoredTimer` that there is nothing to announce.
    if (duration == Duration()) return false;
    StoreDuration(duration);
    return true;
}

bool TimerBase::Start() {
    StoreStartTime(Now());
    return true;
}

bool TimerBase::Pause() {
    // A second pause would overwrite `PausedSince` and lose the time paused so far.
    if (!Started() || Paused()) return false;
    StorePausedSince(Now());
    return true;
}

bool TimerBase::Resume() {
    if (!Started() || !Paused()) return false;
    // Started 10:00 for 30 minutes, paused 10:10, resumed 10:25: 15 minutes are added and the
    // expiry moves from 10:30 to 10:45. The sum needs `PausedSince`, so that is cleared only
    // afterwards.
    StoreTimePaused(TimePaused() + (Now() - PausedSince()));
    StorePausedSince({});
    return true;
}

void TimerBase::Reset() {
    StoreStartTime({});
    StorePausedSince({});
    StoreTimePaused({});
}

std::string TimerBase::DebugString() const {
    std::string text = "Name: " + _name + (Started() ? "  Started " + Short(StartTime()) : "  Not Started ");
    const std::string progress = Format("  Elapsed {0}  Remaining {1}", Short(TimeElapsed()), Short(TimeRemaining()));
    if (Running()) {
        text += "  Ending " + Short(ExpiryTime()) + progress;
    } else if (Expired()) {
        text += "  Ended " + Short(ExpiryTime());
    } else if (Paused()) {
        text += "  Paused " + Short(PausedSince()) + progress;
    }
    text += "  Duration " + Short(Duration());
    // Counts finished pauses only, not one still going on.
    if (Started() && TimePaused() != TimeSpan::Zero()) text += "  Paused for " + Short(TimePaused());
    return text;
}

}  // namespace Veskar::Game::Timer
