#pragma once

// Replaces the scene in a sequence that moves once a frame: an optional step before, the load, a lock, an optional
// step after. Nobody releases the lock by itself: the new scene tears it off, and unlocks it when it is ready. Since
// the scene goes meanwhile, this service belongs in the application's registry.

#include "framework/scenetransition/TransitionSteps.h"
#include "framework/service/IService.h"

namespace Veskar::Framework::SceneTransition {

class TransitionService : public Service::IService, public Service::IUpdateSubscriber {
public:
    /// A transition tells those who were subscribed when it began.
    Event<BaseSequenceStep&> SequenceStepStarted;
    Event<BaseSequenceStep&, TimeSpan> SequenceStepEnded;
    Event<Sequence&, TimeSpan> SequenceEnded;

    bool IsLoading() const { return _loadingSequence != nullptr; }

    /// During another transition it only logs a warning.
    void LoadScene(const std::string& sceneID, std::shared_ptr<BaseSequenceStep> preLoad = {},
                   std::shared_ptr<BaseSequenceStep> postLoad = {});

    /// Takes one count on the lock. A lock that the service still holds is an error, and is let go.
    void ProvideTransitionLock(std::shared_ptr<TransitionLock> transitionLock);
    /// Hands over the lock, with the service's count on it. Null when the service holds none.
    std::shared_ptr<TransitionLock> TryTearOffTransitionLock() { return std::exchange(_transitionLock, nullptr); }

    /// A step that throws ends the transition.
    void Update() override;

private:
    std::shared_ptr<TransitionLock> _transitionLock;
    std::unique_ptr<Sequence> _loadingSequence;
    Routine _loadingRoutine;
};

}  // namespace Veskar::Framework::SceneTransition
