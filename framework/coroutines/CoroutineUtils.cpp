#include "framework/coroutines/CoroutineUtils.h"

#include <algorithm>

#include "engine/base/Clock.h"

namespace Veskar::Framework::Coroutines::CoroutineUtils {

namespace {

void Call(const Callback& callback) {
    if (callback) callback();
}

float EaseInOut(float fraction) {
    const float rest = 1 - fraction;
    return fraction < 0.5f ? 2 * fraction * fraction : 1 - 2 * rest * rest;
}

Routine Move(Ref<Transform> transform, Vector3 target, float duration, std::function<float(float)> ease,
             Callback onFinished) {
    const Vector3 start = transform->LocalPosition();
    for (float elapsed = 0; elapsed < duration;) {
        elapsed = std::min(elapsed + Clock::FrameTime(), duration);
        const float way = ease(elapsed / duration);
        transform->SetLocalPosition(way == 1 ? target : start + (target - start) * way);
        if (elapsed < duration) co_yield Wait::NextFrame();
    }
    Call(onFinished);
}

}  // namespace

Routine WaitOn(WaitMethod condition, Callback onComplete) {
    while (!condition()) co_yield Wait::NextFrame();
    Call(onComplete);
}

Routine WaitUsingDeltaTime(float waitDurationInSeconds) {
    for (float remaining = waitDurationInSeconds; remaining > 0;) {
        remaining -= Clock::FrameTime();
        co_yield Wait::NextFrame();
    }
}

Routine WaitFor(float waitDurationInSeconds, Callback action) {
    if (waitDurationInSeconds > 0) co_yield Wait::Seconds(waitDurationInSeconds);
    Call(action);
}

RoutineHandle WaitFor(Component& component, float time, Callback action) {
    return component.StartRoutine(WaitFor(time, std::move(action)));
}

Routine WaitForTaskToComplete(AnyTask task) {
    while (!task.HasEnded()) co_yield Wait::NextFrame();
    if (task.HasFailed()) task.ThrowUnlessSucceeded();
}

Routine RunCallbackAsCoroutine(Callback callback) {
    callback();
    co_yield Wait::NextFrame();
}

Routine NormalisedTimeFunction(float duration, std::function<void(float)> onUpdate, Callback onComplete) {
    for (float fraction = 0; duration >= 0 && fraction < 1;) {
        fraction = duration > 0 ? std::min(fraction + Clock::FrameTime() / duration, 1.f) : 1;
        if (onUpdate) onUpdate(fraction);
        co_yield Wait::NextFrame();
    }
    Call(onComplete);
}

Routine MoveTo(Ref<Transform> transform, Vector3 target, float duration, Callback onFinished) {
    return Move(transform, target, duration, EaseInOut, std::move(onFinished));
}

Routine MoveTo(Ref<Transform> transform, Vector3 target, float duration, Curve curve, Callback onFinished) {
    const auto alongCurve = [curve = std::move(curve)](float fraction) { return curve.Evaluate(fraction); };
    return Move(transform, target, duration, alongCurve, std::move(onFinished));
}

Routine RunWithCallback(Ref<Component> component, Routine routine, Callback onComplete) {
    co_yield component->StartRoutine(std::move(routine));
    Call(onComplete);
}

Routine RunInSequence(Ref<Component> component, std::vector<Routine> routines) {
    return RunSequenceWithCallback(component, {}, std::move(routines));
}

Routine RunSequenceWithCallback(Ref<Component> component, Callback onComplete, std::vector<Routine> routines) {
    for (Routine& routine : routines) co_yield component->StartRoutine(std::move(routine));
    Call(onComplete);
}

Routine RunInMixedSequence(Ref<Component> component, std::vector<RoutineOrCallback> items) {
    std::vector<Routine> routines;
    for (RoutineOrCallback& item : items) {
        if (auto* routine = std::get_if<Routine>(&item)) {
            routines.push_back(std::move(*routine));
        } else if (auto& callback = std::get<Callback>(item)) {
            routines.push_back(RunCallbackAsCoroutine(std::move(callback)));
        }
    }
    return RunInSequence(component, std::move(routines));
}

Routine RunInParallel(Ref<Component> component, std::vector<Routine> routines) {
    return RunSetWithCallback(component, {}, std::move(routines));
}

Routine RunSetWithCallback(Ref<Component> component, Callback onComplete, std::vector<Routine> routines) {
    std::vector<RoutineHandle> started;
    for (Routine& routine : routines) started.push_back(component->StartRoutine(std::move(routine)));
    while (std::any_of(started.begin(), started.end(), std::mem_fn(&RoutineHandle::IsRunning))) {
        co_yield Wait::NextFrame();
    }
    Call(onComplete);
}

Routine RunAsync(Ref<Component> component, std::vector<Routine> routines) {
    for (Routine& routine : routines) component->StartRoutine(std::move(routine));
    co_yield Wait::NextFrame();
}

}  // namespace Veskar::Framework::Coroutines::CoroutineUtils
