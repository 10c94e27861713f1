#pragma once

// The two kinds of entry in a sequencer's queue.

#include <functional>

#include "framework/flow/FSBase.h"
#include "framework/flow/IFlowStack.h"
#include "game/progress/tutorial/TutorialService.h"
#include "game/screens/sequencing/ScreenSequencer.h"

namespace Veskar::Mirel::Game::Sequencing {

/// A popup. A push that the stack refuses is not tried again.
class FSScreenState final : public IScreenState {
public:
    /// `hasOffer` is asked when its turn comes, and one that has nothing to offer by then is passed over.
    FSScreenState(std::shared_ptr<Framework::Flow::FSBase> flowState, Framework::Flow::IFlowStack& stack,
                  std::function<bool()> hasOffer = nullptr)
        : _flowState(std::move(flowState)), _stack(stack), _hasOffer(std::move(hasOffer)) {}

    bool IsCompleted() const override { return _stack.Top() != _flowState.get(); }
    void Process() override {
        if (!_hasOffer || _hasOffer()) _stack.Push(_flowState);
    }

private:
    std::shared_ptr<Framework::Flow::FSBase> _flowState;
    Framework::Flow::IFlowStack& _stack;
    std::function<bool()> _hasOffer;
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
