#pragma once

// Lets screens, toasts and actors play "Enter", "Idle" or "Exit" without knowing which clip stands behind the name.
//
//     { "$type": "ClipPlayer" },
//     { "$type": "AnimationFSMMono", "States": { "Enter": "@Clips/Popup/Enter", "Exit": "@Clips/Popup/Exit" } }
//
// A state that it does not have changes nothing. It does not learn when a clip ends: callers ask `IsPlaying`.

#include <optional>
#include <string>
#include <string_view>

#include "engine/animation/ClipPlayer.h"
#include "engine/base/OrderedMap.h"
#include "framework/flow/views/FVAnimated.h"

namespace Veskar::Framework::Animation {

struct IAnimator {
    virtual ~IAnimator() = default;
    virtual bool IsPlaying() const = 0;
};

using AnimationFSMDictionary = OrderedMap<std::string, AnimationClip*>;

class AnimationFSMMono : public Flow::AnimationStatePlayer, public IAnimator {
public:
    void GoToState(std::string_view stateName) override;
    /// Null if there is no such state.
    ClipState* TryGoToState(std::string_view stateName, float speedOverride = 1, float normalisedStartTime = 0);

    /// Stops in the last pose of the current state, which stays the current one.
    void SkipCurrentState();
    void SkipToStateEnd(std::string_view stateName);
    void Stop();

    AnimationClip* TryGetClipForState(std::string_view stateName) const;
    /// Seconds.
    std::optional<float> TryGetDurationOfState(std::string_view stateName) const;

    bool IsPlaying() const override;
    /// The last one played; empty when it was stopped.
    const std::string& GetCurrentState() const { return _currentState; }

private:
    ClipPlayer* Player() const;

    Ref<ClipPlayer> _animator;  // left out, it is that of the same object
    AnimationFSMDictionary _states;
    std::string _currentState;

    ORVANE_MEMBERS(AnimationFSMMono, (AnimationStatePlayer), _animator, _states)
};

}  // namespace Veskar::Framework::Animation
