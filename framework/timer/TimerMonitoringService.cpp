/*
 * Watches named timers and has their expiry announced when it is due. Their events keep a second
 * list of the running ones, sorted by time left, so `Update` need only look at the front until it
 * meets a timer that is not due. Timers that are idle or paused stay in the map but off that list.
 */
#include "framework/timer/TimerMonitoringService.h"

#include <algorithm>

#include "framework/logging/LogUtils.h"

namespace Veskar::Game::Timer {

using Framework::Logging::LogUtils;

void TimerMonitoringService::AddTimer(const std::shared_ptr<MonitoredTimer>& timer) {
    // `emplace` does not replace: the first timer keeps the name, and the second gets no
    // subscriptions.
    if (!_timers.emplace(timer->Name(), timer).second) {
        return LogUtils::ErrorLog("timer with name " + timer->Name() + " already added");
    }

    timer->TimerStartedEvent.Subscribe(this, &TimerMonitoringService::Insert);
    timer->TimerPausedEvent.Subscribe(this, &TimerMonitoringService::Remove);
    timer->TimerResumedEvent.Subscribe(this, &TimerMonitoringService::Insert);
    timer->TimerDurationChangedEvent.Subscribe(this, [this](MonitoredTimer& changed) {
        // Taken out first, as a new duration means a new place. For a paused timer `Insert` then
        // does nothing, and resuming it brings it back.
        Remove(changed);
        Insert(changed);
    });

    if (timer->Running()) {
        Insert(*timer);
    } else {
        // A timer that ran out before it was added announces that here, since it never enters the
        // list.
        timer->CheckForExpiry();
    }
}

void TimerMonitoringService::RemoveTimer(const MonitoredTimer& timer) {
    // `extract` keeps the shared pointer in `entry`, so the timer lives until its subscriptions
    // and places are gone.
    const auto entry = _timers.extract(timer.Name());
    if (!entry) return LogUtils::ErrorLog("no timer with name " + timer.Name() + " to remove");

    MonitoredTimer& stored = *entry.mapped();
    // A mismatch is logged, yet the timer stored under the name is still the one removed.
    if (&stored != &timer) {
        LogUtils::ErrorLog("stored timer with name " + timer.Name() + " does not match input parameter timer");
    }
    stored.TimerStartedEvent.UnsubscribeAll(this);
    stored.TimerPausedEvent.UnsubscribeAll(this);
    stored.TimerResumedEvent.UnsubscribeAll(this);
    stored.TimerDurationChangedEvent.UnsubscribeAll(this);
    std::erase(_timersInOrderOfExpectedExpiry, entry.mapped());
}

void TimerMonitoringService::Update() {
    using enum MonitoredTimer::ExpiryLatchState;
    auto& waiting = _timersInOrderOfExpectedExpiry;
    while (!waiting.empty()) {
        // Off the list before its handlers run, since they may start it again.
        std::shared_ptr<MonitoredTimer> timer = std::move(waiting.front());
        waiting.pop_front();

        const MonitoredTimer::ExpiryLatchState state = timer->CheckForExpiry();
        // Those behind it have no less time left, so the round ends. With -2, -1 and 5 seconds
        // left, two expiries are announced and the third timer goes back to the front.
        if (state == WillExpire) return waiting.push_front(std::move(timer));
        // A timer that was reset can turn up here, because `Reset` raises no event that would take
        // it off the list.
        if (state != ExpiringNow) {
            LogUtils::ErrorLog(Format("timer in expected expiry list with expiry latch state {0}. Removing", state));
        }
    }
}

void TimerMonitoringService::Insert(MonitoredTimer& timer) {
    // Unset for a timer that is paused or not started: it has no expiry to wait for.
    if (!timer.CachedExpiryTime().IsSet()) return;

    // By the time left, since local and UTC dates do not compare. All are sorted anew: a timer that is started again
    // may still have its earlier place, from which it would hold up those behind it.
    auto& waiting = _timersInOrderOfExpectedExpiry;
    waiting.push_front(timer.shared_from_this());
    std::ranges::stable_sort(waiting, {}, [](const auto& other) { return other->CachedExpiryTime() - other->Now(); });
}

void TimerMonitoringService::Remove(MonitoredTimer& timer) {
    auto& waiting = _timersInOrderOfExpectedExpiry;
    const auto listed = std::ranges::find(waiting, timer.shared_from_this());
    // Not being listed is no error, as with a timer whose expiry was already announced.
    if (listed != waiting.end()) waiting.erase(listed);
}

}  // namespace Veskar::Game::Timer
