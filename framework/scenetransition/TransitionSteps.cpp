/*
 * Supplies the coroutines behind the transition's blocking steps.
 */
#include "framework/scenetransition/TransitionSteps.h"

#include "engine/scene/Scenes.h"
#include "framework/coroutines/CoroutineUtils.h"

namespace Veskar::Framework::SceneTransition {

namespace {

constexpr auto k_blocking = Utils::StepExecutionMode::Blocking;

// Takes the name by value, so the coroutine has its own copy whenever it runs.
Routine RequestScene(std::string sceneName) {
    Scenes::Load(sceneName);
    co_return;
}

}  // namespace

TransitionLock::TransitionLock() : SequenceStep("TransitionLock", k_blocking) {
    // Set in the body, since the coroutine reads _lockCount, which is not initialised yet while
    // the base is constructed.
    _task = WaitForRelease();
}

Routine TransitionLock::WaitForRelease() {
    while (_lockCount > 0) co_yield Wait::NextFrame();
}

TransitionDelay::TransitionDelay(float seconds, std::string name)
    : SequenceStep(std::move(name), k_blocking, Coroutines::CoroutineUtils::WaitUsingDeltaTime(seconds)) {}

WaitSceneLoader::WaitSceneLoader(std::string sceneName)
    : SequenceStep("SceneLoad", k_blocking, RequestScene(std::move(sceneName))) {}

}  // namespace Veskar::Framework::SceneTransition
