#pragma once

// Sends the events of a clip by hand, for code that keeps the time itself.

#include <span>

#include "engine/animation/AnimationClip.h"

namespace Veskar::Framework::Animation::AnimationEventUtils {

/// Calls the first of the components that has the operation. False, and nothing is logged, if none has.
bool TryTriggerAnimationEvent(const ClipEvent& event, std::span<Component* const> components);

/// Triggers the events from `startIndex` on that are due at `time`, and gives the index to start from next time: the
/// one after the last that found a receiver.
[[nodiscard]] int TriggerAnimationEvents(std::span<Component* const> components, std::span<const ClipEvent> events,
                                         float time, int startIndex);
[[nodiscard]] int TriggerAnimationEvents(const AnimationClip& clip, SceneObject& object, float time, int startIndex);

}  // namespace Veskar::Framework::Animation::AnimationEventUtils
