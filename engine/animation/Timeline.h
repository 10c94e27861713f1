#pragma once

// A cutscene: one motion that is written in place and played once. Its events are the signals.
//
//     { "$type": "Timeline", "Length": 2.5, "UsesUnscaledTime": true,
//       "Tracks": [ { "Path": "Boat", "Property": "Position.x", "Ease": "Smooth", "Keys": [[0, -9], [2.5, 0]] } ],
//       "Events": [ { "Time": 1.5, "Path": "Signals", "Operation": "Initialise", "Text": "Enter" } ] }

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimationSystem.h"
#include "engine/animation/PropertyBinding.h"

namespace Orvane {

class Timeline : public Animated, public Motion {
public:
    float Duration() const { return Length; }
    float Time() const { return _time; }
    /// Signals that are jumped over are not sent.
    void SetTime(float seconds) { _time = seconds; }

    /// From its present time; from the start when it has played to its end.
    void Play();
    /// Goes back to the start, and leaves the pose as it is. Hiding the object does the same.
    void Stop();
    bool IsPlaying() const { return _isPlaying; }

    /// Shows the pose at its present time, playing or not.
    void ShowNow();

private:
    void OnPlayChanged(bool isInPlay) override;
    bool Advance() override;

    bool _usesUnscaledTime = false;

    bool _isPlaying = false;
    float _time = 0;
    std::int64_t _beganInFrame = -1;
    std::vector<PropertyBinding> _properties;

    ORVANE_MEMBERS(Timeline, (Component, Motion), _usesUnscaledTime)
};

}  // namespace Orvane
