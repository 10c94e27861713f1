#pragma once

#include <vector>

#include "framework/service/IService.h"
#include "framework/timeaugmentation/TimeAugmentation.h"

namespace Veskar::Framework::Timing::TimeAugmentation {

/// A fixed number of channels, each starting at scale 1. A call for a channel that does not exist changes nothing.
class TimeAugmentationService final : public Service::IService {
public:
    explicit TimeAugmentationService(int numberChannels) : _timeScaleChannels(numberChannels) {}

    /// Null for a channel that does not exist.
    ITimeAugmentation* TryGetTimeAugment(int channel) { return Find(channel); }
    /// The unscaled frame time for a channel that does not exist.
    float DeltaTime(int channel) const;
    bool HasAugmentation(int channel) const { return Exists(channel) && _timeScaleChannels[channel].HasAugmentation(); }

    void SetTimeScale(int channel, float scale);
    void ResetTimeScale(int channel) { SetTimeScale(channel, 1); }
    void ResetAllTimeScales();

    Subscription SubscribeToChange(int channel, const Referable* owner, OnTimeScaleChangedDelegate callback);
    void UnsubscribeFromChange(int channel, Subscription subscription);

private:
    bool Exists(int channel) const { return channel >= 0 && channel < std::ssize(_timeScaleChannels); }
    TimeAugmentation* Find(int channel) { return Exists(channel) ? &_timeScaleChannels[channel] : nullptr; }

    std::vector<TimeAugmentation> _timeScaleChannels;
};

}  // namespace Veskar::Framework::Timing::TimeAugmentation
