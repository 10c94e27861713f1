#pragma once

// What happens to an object and its children over a few seconds: tracks that move their properties (see Track.h), and
// events that call operations of their components.
//
//     { "$type": "AnimationClip",
//       "Tracks": [ { "Path": "Card", "Property": "Scale", "Ease": "Out", "Keys": [[0, 0.9], [0.2, 1]] } ],
//       "Events": [ { "Time": 0.1, "Operation": "PlaySfxWithData", "Object": "@Audio/LevelUp" } ] }

#include "engine/animation/Curve.h"
#include "engine/animation/Track.h"
#include "engine/assets/Asset.h"
#include "engine/reflect/TypeInfo.h"
#include "engine/scene/Operations.h"

namespace Orvane {

class SceneObject;

struct ClipEvent : OperationEvent {
    float Time = 0;
    std::string Path;  ///< Of the child whose components are called; empty for the animated object itself.

    /// Null when there is no such child, which is logged if a receiver is required.
    SceneObject* FindReceiver(SceneObject& animated) const;
    /// As a message to all components of the receiver. What they throw is logged.
    void Send(SceneObject& animated) const;

    ORVANE_MEMBERS(ClipEvent, (OperationEvent), Time, Path)
};

/// What clips, the states of an animator and timelines have in common.
struct Motion {
    float Length = 0;  ///< Seconds. Left out, it is the time of the last key or event.
    WrapMode Wrap = WrapMode::Clamp;
    std::vector<Track> Tracks;
    std::vector<ClipEvent> Events;  ///< In order of time.

    /// Puts keys and events in order and works out the length. Reading does this; code that builds a motion calls it.
    void Settle();

    bool Repeats() const { return Wrap != WrapMode::Clamp; }
    /// The time within the motion after it has played for so long.
    float TimeAfter(float played) const { return Orvane::Wrap(played, Length, Wrap); }

    /// Visits the events that playing from one time to another passes, until `visit` gives false. One at `from` is
    /// left out, unless that is 0.
    void ForEachEvent(float from, float to, Callback<bool, const ClipEvent&> visit) const;

    /// Shows a pose without playing. It looks for every property anew: not for each frame.
    void ShowPose(SceneObject& object, float time) const;

    ORVANE_MEMBERS(Motion, (), Length, Wrap, Tracks, Events)
    static void Describe(RulesOf<Motion>& rules);
};

class AnimationClip : public Asset, public Motion {
    ORVANE_MEMBERS(AnimationClip, (Asset, Motion))
};

}  // namespace Orvane
