/*
 * Offers each due event to the components in their order until one takes it, and works out where
 * the next call should start.
 */
#include "player/animation/AnimationEventUtils.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"

namespace Veskar::Framework::Animation::AnimationEventUtils {

bool TryTriggerAnimationEvent(const ClipEvent& event, std::span<Component* const> components) {
    return std::ranges::any_of(components, [&](Component* component) { return CallOperation(*component, event); });
}

int TriggerAnimationEvents(std::span<Component* const> components, std::span<const ClipEvent> events, float time,
                           int startIndex) {
    int nextEventIndex = startIndex;
    // The whole rest is scanned, so events need not be sorted by time. With events at 0.1, 0.5 and
    // 0.9 and a time of 0.6, the result is 2, or 1 if the second found no receiver; it is then
    // tried again next time.
    for (int index = std::max(0, startIndex); index < std::ssize(events); ++index) {
        if (time >= events[index].Time && TryTriggerAnimationEvent(events[index], components))
            nextEventIndex = index + 1;
    }
    return nextEventIndex;
}

int TriggerAnimationEvents(const AnimationClip& clip, SceneObject& object, float time, int startIndex) {
    return TriggerAnimationEvents(object.GetComponents<Component>(), clip.Events, time, startIndex);
}

}  // namespace Veskar::Framework::Animation::AnimationEventUtils
