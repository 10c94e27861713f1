/*
 * Passes calls on to the scale that belongs to a channel number. The number is checked against the
 * vector's bounds first, and one outside them leads to a neutral result instead of an access.
 */
#include "framework/timeaugmentation/TimeAugmentationService.h"

#include "engine/base/Clock.h"

namespace Veskar::Framework::Timing::TimeAugmentation {

float TimeAugmentationService::DeltaTime(int channel) const {
    // The two branches start from different clock values: an existing channel multiplies
    // `Clock::FrameTime()`, even at scale 1.
    return Exists(channel) ? _timeScaleChannels[channel].DeltaTime() : Clock::UnscaledFrameTime();
}

void TimeAugmentationService::SetTimeScale(int channel, float scale) {
    if (TimeAugmentation* found = Find(channel)) found->SetTimeScale(scale);
}

void TimeAugmentationService::ResetAllTimeScales() {
    // Raises the change event on every channel, also on those already at 1.
    for (TimeAugmentation& channel : _timeScaleChannels) channel.ResetTimeScale();
}

Subscription TimeAugmentationService::SubscribeToChange(int channel, const Referable* owner,
                                                        OnTimeScaleChangedDelegate callback) {
    TimeAugmentation* found = Find(channel);
    return found ? found->SubscribeToChange(owner, std::move(callback)) : Subscription::None;
}

void TimeAugmentationService::UnsubscribeFromChange(int channel, Subscription subscription) {
    if (TimeAugmentation* found = Find(channel)) found->UnsubscribeFromChange(subscription);
}

}  // namespace Veskar::Framework::Timing::TimeAugmentation
