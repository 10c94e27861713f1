#pragma once

// A state that drives one view through its lifecycle: gets it from `_viewProvider` while initialising, presents it
// while attaching, lets it take input and processes its messages while active, and backgrounds, foregrounds and
// dismisses it with the state. With neither view nor provider, every step completes at once.
//
//     class FSToast : public FSBase {
//     public:
//         FSToast() { _viewProvider = std::make_shared<FindMonoInSceneViewProvider<FMToast>>(); }
//
//     protected:
//         ProcessResult ProcessMessage(const IFlowMessage& message) override {
//             if (message.AsString() != "Ok") return FSBase::ProcessMessage(message);
//             _stack->Pop();
//             return ProcessResult::OK_ActionedExclusive;
//         }
//     };
//
// Whoever overrides one of the hooks below calls the base, or takes over its work.

#include "framework/flow/FlowState.h"

namespace Veskar::Framework::Flow {

class FSBase : public FlowState {
public:
    void OnDropped() override;
    bool TryRestoreInput() override;

protected:
    void StateEntry_Initializing() override;
    void StateEntry_Attaching() override { PresentView(); }
    void StateEntry_Active() override { BeginInteractivity(); }
    void StateUpdate_Active() override { ProcessMessages(); }
    void TransitionAction_Deactivate() override { EndInteractivity(); }
    void StateEntry_Backgrounding() override { BackgroundView(); }
    void StateEntry_Foregrounding() override { ForegroundView(); }
    void StateEntry_Detaching() override { DismissView(); }

    /// `_view` is there, and its screen still hidden: fill the widgets, then call the base.
    virtual void OnViewProvided();

    /// The view as its own class; null before it is provided.
    template <class View>
    View* ViewAs() const {
        return dynamic_cast<View*>(_view.get());
    }

    void RequestViewFromProvider();
    void InitializeView();
    void PresentView();
    void BeginInteractivity();
    void EndInteractivity();
    void BackgroundView();
    void ForegroundView();
    void DismissView();
    /// For subclasses only. The view stays referenced.
    void DestroyView();

private:
    void OnViewProviderResult(const IFlowViewProviderRequestStatus& status);
    void TakeView();
    void OnViewInitialized();
    void Complete(TransitionEnum completion);
    /// For steps that a provider or a view calls back: what they throw fails the request under way.
    void RunStep(const std::function<void()>& step);
    /// A callback that takes the given step when the view has done its part, and fails the request when it cannot.
    IFlowView::ResultDelegate WhenViewIsDone(std::function<void()> step);
    IFlowView::ResultDelegate CompleteWhenViewIsDone(TransitionEnum completion);

    bool _isShowingView = false;  // states of one class share their screen's view, and only one can show it
};

}  // namespace Veskar::Framework::Flow
