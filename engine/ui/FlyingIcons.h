#pragma once

#include <vector>

#include "engine/ui/Widget.h"

namespace Orvane {

class Sprite;

/// Icons that burst from this object one after another and fly to a target on the screen. They go by unscaled time,
/// and arrive whether or not anything is drawn.
class FlyingIcons : public Widget {
public:
    Sprite* Icon = nullptr;
    float IconSize = 48;
    float Rate = 40;  ///< icons that set off in a second
    float FlightSeconds = 0.7f;
    float Spread = 140;  ///< how far they swing out

    /// May be set or changed in flight. Without one, icons fall back to where they came from, and arrive there.
    void SetTarget(Ref<Transform> target) { _target = target; }
    /// Adds to those that are still waiting or flying.
    void Launch(int count);
    int Count() const { return static_cast<int>(_ages.size()); }

    /// Once for each icon.
    Event<>& OnArrived() { return _onArrived; }
    /// After the last arrival.
    Event<>& OnFinished() { return _onFinished; }

    void OnFrame() override;
    void Draw(WidgetBrush& brush, const Rect& area) override;

private:
    Ref<Transform> _target;
    std::vector<float> _ages;  // seconds, the oldest first; below zero while it waits
    int _arrivals = 0;
    Event<> _onArrived;
    Event<> _onFinished;

    ORVANE_MEMBERS(FlyingIcons, (Widget), Icon, IconSize, Rate, FlightSeconds, Spread, _target)
};

}  // namespace Orvane
