#pragma once

// The two kinds of entry in a sequencer's queue.

#include "framework/flow/FSBase.h"
#include "framework/flow/IFlowStack.h"
#include "game/progress/tutorial/TutorialService.h"
#include "game/screens/sequencing/ScreenSequencer.h"

namespace Veskar::Mirel::Game::Sequencing {

/// A popup. A push that the stack refuses is not tried again.
class FSScreenState final : public IScreenState {
public:
    FSScreenState(std::shared_ptr<Framework::Flow::FSBase> flowState, Framework::Flow::IFlowStack& stack)
        : _flowState(std::move(flowState)), _stack(stack) {}

    bool IsCompleted() const override { return _stack.Top() != _flowState.get(); }
    void Process() override { _stack.Push(_flowState); }

private:
    std::shared_ptr<Framework::Flow::FSBase> _flowState;
    Framework::Flow::IFlowStack& _stack;
};

/// A tutorial. One that could not start holds nothing up.
class TutorialScreenState final : public IScreenState {
public:
    TutorialScreenState(TutorialService& tutorialService, FeatureType feature)
        : _tutorialService(tutorialService), _feature(feature) {}

    bool IsCompleted() const override {
        return !_tutorialService.IsTutorialActive() || _tutorialService.IsCompleted(_feature);
    }
    void Process() override { _tutorialService.TryStartTutorial(_feature); }

private:
    TutorialService& _tutorialService;
    FeatureType _feature;
};

}  // namespace Veskar::Mirel::Game::Sequencing
