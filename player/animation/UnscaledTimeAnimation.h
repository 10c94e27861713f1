#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/base/OrderedMap.h"

namespace Veskar::Mirel::Common {

using AnimationUnscaledTimeDictionary = OrderedMap<AnimationClip*, bool>;

/// Moves the default clip of its object's player by unscaled time and sends its events, so that a popup opens, and is
/// heard, while the game is paused. The player's own scaled advance goes on beside it: unpaused, a clip is twice as
/// fast.
class UnscaledTimeAnimation : public Component {
public:
    void OnWake() override;
    void OnFrame() override;

    /// Whether `value` lies in (start, start + offset], or in [0, offset] when `start` is 0.
    static bool IsValueInRange(float value, float start, float offset);

private:
    bool IsUnscaled(const AnimationClip& clip) const;
    void TryFireEvents(const AnimationClip& clip, float time, float elapsed) const;

    Ref<ClipPlayer> _animation;
    bool _areAllAnimationsUnscaled = true;
    AnimationUnscaledTimeDictionary _animationUnscaledTimeDictionary;  // else: clips listed with false are left alone

    ORVANE_MEMBERS(UnscaledTimeAnimation, (Component), _areAllAnimationsUnscaled, _animationUnscaledTimeDictionary)
};

}  // namespace Veskar::Mirel::Common
