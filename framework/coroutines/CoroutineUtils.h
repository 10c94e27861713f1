#pragma once

// Ready-made routines. Each function returns one that has not started. Callbacks may be empty unless it says otherwise,
// and what they throw ends the routine. Time is scaled time.

#include <functional>
#include <variant>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"

namespace Veskar::Framework::Coroutines::CoroutineUtils {

using Callback = std::function<void()>;
using WaitMethod = std::function<bool()>;
using RoutineOrCallback = std::variant<Routine, Callback>;

/// Routines cannot be copied out of braces: `RunInParallel(*this, ListOf(Fade(), Slide()))`.
template <class Item = Routine, class... Items>
std::vector<Item> ListOf(Items... items) {
    std::vector<Item> list;
    (list.emplace_back(std::move(items)), ...);
    return list;
}

/// Asks at once, then once a frame.
Routine WaitOn(WaitMethod condition, Callback onComplete = {});
/// Counts frame times down, the frame of its first advance included. Works when advanced by hand, too.
Routine WaitUsingDeltaTime(float waitDurationInSeconds);
/// Zero or less is no wait.
Routine WaitFor(float waitDurationInSeconds, Callback action = {});
/// The same, started on the component at once.
RoutineHandle WaitFor(Component& component, float time, Callback action);
/// Throws the task's failure; a cancelled task simply ends the wait.
Routine WaitForTaskToComplete(AnyTask task);

/// Calls the callback, which is required, and pauses for one frame.
Routine RunCallbackAsCoroutine(Callback callback);
/// Reports a fraction that rises to 1 once a frame, and completes one frame after that. Without duration it reports 1
/// at once; with a negative one it only completes.
Routine NormalisedTimeFunction(float duration, std::function<void(float)> onUpdate, Callback onComplete = {});

/// Moves the local position to `target`, easing in and out. A duration of zero or less moves nothing.
Routine MoveTo(Ref<Transform> transform, Vector3 target, float duration, Callback onFinished = {});
/// Along a curve from the fraction of the time to that of the way.
Routine MoveTo(Ref<Transform> transform, Vector3 target, float duration, Curve curve, Callback onFinished);

/// The same two, telling the callback whose move it was.
template <class Item>
Routine MoveTo(Item item, Ref<Transform> transform, Vector3 target, float duration,
               std::type_identity_t<std::function<void(Item)>> onFinished) {
    co_yield MoveTo(transform, target, duration);
    if (onFinished) onFinished(std::move(item));
}
template <class Item>
Routine MoveTo(Item item, Ref<Transform> transform, Vector3 target, float duration, Curve curve,
               std::type_identity_t<std::function<void(Item)>> onFinished) {
    co_yield MoveTo(transform, target, duration, std::move(curve), {});
    if (onFinished) onFinished(std::move(item));
}

// These start the routines they are given on the component.

Routine RunWithCallback(Ref<Component> component, Routine routine, Callback onComplete);
Routine RunInSequence(Ref<Component> component, std::vector<Routine> routines);
Routine RunSequenceWithCallback(Ref<Component> component, Callback onComplete, std::vector<Routine> routines);
/// A callback among the items costs one frame; an empty one is skipped.
Routine RunInMixedSequence(Ref<Component> component, std::vector<RoutineOrCallback> items);
/// Ends when all have ended.
Routine RunInParallel(Ref<Component> component, std::vector<Routine> routines);
Routine RunSetWithCallback(Ref<Component> component, Callback onComplete, std::vector<Routine> routines);
/// Waits for none of them, and ends a frame later.
Routine RunAsync(Ref<Component> component, std::vector<Routine> routines);

}  // namespace Veskar::Framework::Coroutines::CoroutineUtils
