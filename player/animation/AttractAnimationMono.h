#pragma once

#include "engine/animation/ClipPlayer.h"

namespace Veskar::Framework::Animation {

/// Plays a player's default clip now and then, to catch the eye.
class AttractAnimationMono : public Component {
public:
    Ref<ClipPlayer> Animation;
    float MinimumTime = 0;  // scaled seconds from one start to the next
    float MaximumTime = 0;

    void ResetCountdown();

    void OnEnabled() override { ResetCountdown(); }
    void OnFrame() override;

private:
    float _countdown = 0;

    ORVANE_MEMBERS(AttractAnimationMono, (Component), Animation, MinimumTime, MaximumTime)
};

}  // namespace Veskar::Framework::Animation
