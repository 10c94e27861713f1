/*
 * Counts down frame by frame, plays the clip at zero and draws the next wait at random.
 */
#include "player/animation/AttractAnimationMono.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"

namespace Veskar::Framework::Animation {

void AttractAnimationMono::ResetCountdown() {
    // With times of 4 and 10, a random value of 0.5 gives 7 seconds.
    _countdown = MinimumTime + Random::Value() * (MaximumTime - MinimumTime);
}

void AttractAnimationMono::OnFrame() {
    _countdown -= Clock::FrameTime();
    if (_countdown > 0) return;

    if (Animation) Animation->Play();
    ResetCountdown();
}

}  // namespace Veskar::Framework::Animation
