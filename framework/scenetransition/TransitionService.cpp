/*
 * Builds and drives one scene transition at a time. LoadScene puts the steps together and starts
 * the routine, Update moves it on, and the existence of the sequence is what marks a transition as
 * running. The lock is shared between the sequence and whoever tears it off.
 */
#include "framework/scenetransition/TransitionService.h"

#include "engine/base/ScopeExit.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::SceneTransition {

using Logging::LogUtils;

void TransitionService::LoadScene(const std::string& sceneID, std::shared_ptr<BaseSequenceStep> preLoad,
                                  std::shared_ptr<BaseSequenceStep> postLoad) {
    if (IsLoading()) {
        LogUtils::WarningLog("TransitionService::LoadScene - Scene Transition already in progress. " + sceneID +
                             " failed.");
        return;
    }
    ProvideTransitionLock(std::make_shared<TransitionLock>());

    _loadingSequence = std::make_unique<Sequence>("TransitionSequence", Utils::StepExecutionMode::Blocking);
    _loadingSequence->SequenceStepStarted.SubscribeAll(SequenceStepStarted);
    _loadingSequence->SequenceStepEnded.SubscribeAll(SequenceStepEnded);
    _loadingSequence->SequenceEnded.SubscribeAll(SequenceEnded);

    if (preLoad) _loadingSequence->Add(std::move(preLoad));
    _loadingSequence->Add(std::make_shared<WaitSceneLoader>(sceneID));
    // The sequence keeps its own share, so it can still wait on the lock after that has been torn
    // off.
    _loadingSequence->Add(_transitionLock);
    if (postLoad) _loadingSequence->Add(std::move(postLoad));
    _loadingRoutine = _loadingSequence->Run();
}

void TransitionService::ProvideTransitionLock(std::shared_ptr<TransitionLock> transitionLock) {
    if (_transitionLock) {
        LogUtils::ErrorLog("TransitionService::ProvideTransitionLock - Already have an active transition");
        // Gives back this service's count; without it a sequence waiting on the old lock would
        // never go on.
        _transitionLock->Unlock();
    }
    _transitionLock = std::move(transitionLock);
    _transitionLock->Lock();
}

void TransitionService::Update() {
    if (!IsLoading()) return;
    // Runs even if Advance throws; otherwise IsLoading would stay true and later loads would be
    // refused.
    const ScopeExit completeIfEnded([this] {
        if (!_loadingRoutine.HasEnded()) return;
        _loadingRoutine = {};
        _loadingSequence.reset();
    });
    _loadingRoutine.Advance();
}

}  // namespace Veskar::Framework::SceneTransition
