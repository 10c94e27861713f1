#pragma once

// The presentation side of a flow state, with a lifecycle machine of its own that the state drives:
//
//     pushed    Uninitialized > Initializing > Dismissed > Presenting > Presented > Interactive
//     covered   Interactive > Presented > Backgrounding > Backgrounded
//     uncovered Backgrounded > Foregrounding > Presented > Interactive
//     popped    Interactive > Presented > Dismissing > Dismissed, ready to be presented again
//
// A stage that ends in -ing lasts until a hook asks `_fsm` for its completing transition; this class asks for none.
// A view also registers the inputs of its screen, hands them its input state and passes their messages to its state.

#include <vector>

#include "framework/flow/IFlowView.h"
#include "framework/flow/LifecycleHooks.h"
#include "framework/fsm/ExecFSM.h"

// clang-format off
#define FLOW_VIEW_STAGES(STAGE) \
    STAGE(Initializing) STAGE(Dismissed) STAGE(Presenting) STAGE(Presented) STAGE(Interactive) \
    STAGE(Backgrounding) STAGE(Backgrounded) STAGE(Foregrounding) STAGE(Dismissing) STAGE(Destroying)

#define FLOW_VIEW_TRANSITIONS(TRANSITION) \
    TRANSITION(Uninitialized, Initialize,             Initializing) \
    TRANSITION(Initializing,  CompleteInitialization, Dismissed) \
    TRANSITION(Dismissed,     Present,                Presenting) \
    TRANSITION(Presenting,    CompletePresentation,   Presented) \
    TRANSITION(Presented,     BeginInteraction,       Interactive) \
    TRANSITION(Interactive,   EndInteraction,         Presented) \
    TRANSITION(Presented,     Background,             Backgrounding) \
    TRANSITION(Backgrounding, CompleteBackgrounding,  Backgrounded) \
    TRANSITION(Backgrounded,  Foreground,             Foregrounding) \
    TRANSITION(Foregrounding, CompleteForegrounding,  Presented) \
    TRANSITION(Presented,     Dismiss,                Dismissing) \
    TRANSITION(Dismissing,    CompleteDismissal,      Dismissed) \
    TRANSITION(Dismissed,     Destroy,                Destroying) \
    TRANSITION(Destroying,    CompleteDestruction,    Destroyed)
// clang-format on

namespace Veskar::Framework::Flow {

using FlowViewFSM = FSM::ExecFSM<FlowViewFSMStateEnum, FlowViewFSMTransitionEnum>;

class FlowView : public IFlowView {
public:
    using StateEnum = FlowViewFSMStateEnum;
    using TransitionEnum = FlowViewFSMTransitionEnum;

    FlowView();
    ~FlowView() override;

    StateEnum CurrentState() const final { return _fsm.CurrentState(); }
    bool Initialized() const { return CurrentState() > StateEnum::Initializing; }
    IFlowState* ParentFlowState() const final { return _parentFlowState.Get(); }
    void SetParentFlowState(IFlowState* state) override;
    void OnWillForeground() override {}

    FlowInputState InputState() const final { return _inputState; }
    void SetInputState(FlowInputState state) override;
    /// Registers the inputs that the screen holds now. Call it again after adding some, such as the tiles of a list.
    virtual void InitializeInputs();
    /// They are components, or else `Referable`: one that is destroyed is left alone from then on.
    virtual void RegisterInputs(const std::vector<IFlowInput*>& inputs);
    virtual void DeregisterInputs(const std::vector<IFlowInput*>& inputs);
    void DeregisterAllInputs();
    virtual std::vector<IFlowInput*> FindEmbeddedInputs() { return {}; }

    /// The callback of a completed request runs while that still counts as under way, so it cannot make the next.
    RequestStatus TryInitialize(ResultDelegate onResult = {}) final;
    RequestStatus TryPresent(ResultDelegate onResult = {}) final;
    RequestStatus TryBeginInteraction() final;
    RequestStatus TryEndInteraction() final;
    /// No stage permits these two.
    RequestStatus TryPauseInteraction() final;
    RequestStatus TryResumeInteraction() final;
    RequestStatus TryBackground(ResultDelegate onResult = {}) final;
    RequestStatus TryForeground(ResultDelegate onResult = {}) final;
    RequestStatus TryDismiss(ResultDelegate onResult = {}) final;
    RequestStatus TryDestroy(ResultDelegate onResult = {}) final;
    /// A view that shows something overrides this to hide it.
    void Withdraw() override;

    void SendMessageToParentFlowState(std::shared_ptr<const IFlowMessage> message) final;
    void Update() final;

protected:
    FLOW_VIEW_STAGES(FLOW_DECLARE_STAGE_HOOKS)
    FLOW_VIEW_TRANSITIONS(FLOW_DECLARE_TRANSITION_HOOK)

    virtual void OnParentFlowStateChanged();
    virtual void OnInputStateChanged();
    /// Held back, inputs look as usual and do nothing, although the view takes input.
    void HoldBackInputs(bool areHeldBack);

    FlowViewFSM _fsm;

private:
    using Requests = LifecycleRequests<StateEnum, TransitionEnum, FlowViewTransitionRequestStatusEnum>;

    FlowInputState StateOfInputs() const;

    std::unique_ptr<Requests> _requests;
    Ref<IFlowState> _parentFlowState;
    FlowInputState _inputState = FlowInputState::Unresponsive;
    bool _areInputsHeldBack = false;
    std::vector<Ref<IFlowInput>> _inputs;
};

/// Completes every step at once, and lets its inputs respond while it is interactive.
class FlowViewBasicPresentation : public FlowView {
protected:
    void StateEntry_Initializing() override { _fsm.TryLatentTransition(TransitionEnum::CompleteInitialization); }
    void StateEntry_Presenting() override { _fsm.TryLatentTransition(TransitionEnum::CompletePresentation); }
    void StateEntry_Interactive() override { SetInputState(FlowInputState::Interactive); }
    void StateExit_Interactive() override { SetInputState(FlowInputState::Unresponsive); }
    void StateEntry_Backgrounding() override { _fsm.TryLatentTransition(TransitionEnum::CompleteBackgrounding); }
    void StateEntry_Foregrounding() override { _fsm.TryLatentTransition(TransitionEnum::CompleteForegrounding); }
    void StateEntry_Dismissing() override { _fsm.TryLatentTransition(TransitionEnum::CompleteDismissal); }
};

}  // namespace Veskar::Framework::Flow
