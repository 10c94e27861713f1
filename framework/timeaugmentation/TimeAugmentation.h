#pragma once

#include <functional>

#include "engine/base/Event.h"

namespace Veskar::Framework::Timing::TimeAugmentation {

using OnTimeScaleChangedDelegate = std::function<void(float scale)>;

/// A factor by which one part of the game multiplies the frame time.
struct ITimeAugmentation {
    virtual ~ITimeAugmentation() = default;

    virtual float TimeScale() const = 0;
    virtual float DeltaTime() const = 0;
    virtual bool HasAugmentation() const = 0;
    virtual Subscription SubscribeToChange(const Referable* owner, OnTimeScaleChangedDelegate callback) = 0;
    virtual void UnsubscribeFromChange(Subscription subscription) = 0;
};

class TimeAugmentation final : public ITimeAugmentation {
public:
    explicit TimeAugmentation(float defaultTimeScale = 1) : _timeScale(defaultTimeScale) {}

    float TimeScale() const override { return _timeScale; }
    float DeltaTime() const override;
    bool HasAugmentation() const override { return _timeScale != 1; }
    Subscription SubscribeToChange(const Referable* owner, OnTimeScaleChangedDelegate callback) override;
    void UnsubscribeFromChange(Subscription subscription) override { _onTimeScaleChanged.Unsubscribe(subscription); }

    /// Tells the subscribers, also when the scale is the same as before.
    void SetTimeScale(float scale);
    void SetTimeScaleSilently(float scale) { _timeScale = scale; }
    void ResetTimeScale() { SetTimeScale(1); }
    /// Resets the scale, then forgets the subscribers.
    void Reset();

private:
    float _timeScale;
    Event<float> _onTimeScaleChanged;
};

}  // namespace Veskar::Framework::Timing::TimeAugmentation
