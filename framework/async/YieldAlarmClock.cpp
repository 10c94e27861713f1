#include "framework/async/YieldAlarmClock.h"

#include "engine/base/Format.h"
#include "engine/base/Tasks.h"

namespace Veskar::Framework::Async {

namespace {

constexpr const char* k_alreadyYielding = "{0} already yielding at {1}.";
constexpr double k_roundingSlackMS = 1e-3;  // so that 0.2 s summed from frames is 200 ms, not 199

}  // namespace

YieldAlarmClock::YieldAlarmClock(std::int64_t thresholdMS, bool start, std::string name, VerboseLog verboseLog)
    : _name(std::move(name)), _thresholdMS(thresholdMS), _nextYieldMS(thresholdMS), _verboseLog(std::move(verboseLog)) {
    if (start) Start();
}

template <class... Times>
void YieldAlarmClock::Tell(const char* text, Times... milliseconds) const {
    if (_verboseLog) _verboseLog(Format(text, Name(), milliseconds...));
}

std::int64_t YieldAlarmClock::Total() const {
    return static_cast<std::int64_t>(_timer.Milliseconds() + k_roundingSlackMS);
}

bool YieldAlarmClock::ShouldYield(bool verbose) const {
    const std::int64_t now = Total();
    if (now < _nextYieldMS) return false;
    if (verbose) Tell("{0} should yield because current time {1} ms > scheduled yield time {2} ms.", now, _nextYieldMS);
    return true;
}

Task<> YieldAlarmClock::YieldIfDue() {
    return ShouldYield() ? YieldNow() : CompletedTask();
}

Task<> YieldAlarmClock::YieldNow() {
    const std::int64_t start = Total();
    if (_yielding) co_return Tell(k_alreadyYielding, start);

    _yielding = true;
    Tell("{0} yielding at {1} ms.", start);
    const Ref self(this);
    co_await NextFrame();
    if (!self) co_return;

    const std::int64_t now = Total();
    _nextYieldMS = now + _thresholdMS;
    Tell("{0} resuming after {1} ms.", now - start);
    _yielding = false;
}

void YieldAlarmClock::AcknowledgeYield() {
    if (_yielding) return Tell(k_alreadyYielding, Total());
    Tell("{0} acknowledging yield at {1} ms.", Total());
    _nextYieldMS = Total() + _thresholdMS;
}

void YieldAlarmClock::Finish() {
    Stop();
    Tell("{0} finished after a total of {1} ms.", Total());
}

}  // namespace Veskar::Framework::Async
