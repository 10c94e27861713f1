/*
 * Multiplies the engine's frame time by a stored factor and passes a newly set factor on to
 * subscribers.
 */
#include "framework/timeaugmentation/TimeAugmentation.h"

#include "engine/base/Clock.h"

namespace Veskar::Framework::Timing::TimeAugmentation {

float TimeAugmentation::DeltaTime() const {
    return Clock::FrameTime() * _timeScale;
}

Subscription TimeAugmentation::SubscribeToChange(const Referable* owner, OnTimeScaleChangedDelegate callback) {
    return _onTimeScaleChanged.Subscribe(owner, std::move(callback));
}

void TimeAugmentation::SetTimeScale(float scale) {
    // Stored first, so a subscriber that reads `TimeScale()` gets the new value.
    _timeScale = scale;
    _onTimeScaleChanged.Raise(scale);
}

void TimeAugmentation::Reset() {
    // Must come before the clearing, or subscribers would not hear of the return to 1.
    ResetTimeScale();
    _onTimeScaleChanged.Clear();
}

}  // namespace Veskar::Framework::Timing::TimeAugmentation
