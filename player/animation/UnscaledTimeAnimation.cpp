/*
 * Advances the player's default clip by unscaled frame time, shows the new pose and then looks for
 * events in the stretch of time just passed. The player is looked up once, on waking.
 */
#include "player/animation/UnscaledTimeAnimation.h"

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Common {
namespace {

constexpr std::string_view k_playSoundOperation = "PlaySfxWithData";

}  // namespace

void UnscaledTimeAnimation::OnWake() {
    _animation = GetComponent<ClipPlayer>();
}

void UnscaledTimeAnimation::OnFrame() {
    if (!_animation || !_animation->IsPlaying()) return;
    AnimationClip* clip = _animation->DefaultClip();
    if (!clip || !IsUnscaled(*clip)) return;

    // The time moves first: an event may start the clip anew.
    ClipState& state = _animation->StateOf(*clip);
    // The old time is kept, since the events are sought from there on and not from the time
    // already moved.
    const float time = state.Time;
    const float elapsed = Clock::UnscaledFrameTime();
    state.Time = time + elapsed;
    _animation->ShowPose();
    TryFireEvents(*clip, time, elapsed);
}

bool UnscaledTimeAnimation::IsValueInRange(float value, float start, float offset) {
    // From 1.0 with an offset of 0.1, an event at 1.1 counts and one at 1.0 does not, having
    // belonged to the frame before. At a start of 0 there was no frame before, so an event at 0
    // counts.
    return (start == 0 ? value >= 0 : value > start) && value <= start + offset;
}

bool UnscaledTimeAnimation::IsUnscaled(const AnimationClip& clip) const {
    if (_areAllAnimationsUnscaled) return true;

    for (const auto& [listed, isUnscaled] : _animationUnscaledTimeDictionary) {
        // The list only matters when the flag for all clips is off; a clip that is not listed
        // still counts as unscaled.
        if (listed == &clip) return isUnscaled;
    }
    return true;
}

void UnscaledTimeAnimation::TryFireEvents(const AnimationClip& clip, float time, float elapsed) const {
    for (const ClipEvent& event : clip.Events) {
        if (!IsValueInRange(event.Time, time, elapsed)) continue;

        event.Send(GetObject());
        if (event.Operation == k_playSoundOperation) return;
    }
}

}  // namespace Veskar::Mirel::Common
