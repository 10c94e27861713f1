#pragma once

// The base of every screen, popup and start-up step: a lifecycle machine whose actions are hooks to override, and a
// queue of messages. Screens derive from `FSBase`, which drives a view through this lifecycle.
//
//     pushed    Uninitialized > Initializing > Unattached > Attaching > Attached > Active
//     covered   Active > Deactivated > Backgrounding > Backgrounded
//     uncovered Backgrounded > Foregrounding > Attached > Active
//     popped    Active > Deactivated > Detaching > Unattached, from where the same stack can take it again
//
// A stage that ends in -ing lasts until a hook asks `_fsm` for its completing transition. Every message is gone at the
// end of the next update, processed or not. A state may pop itself at any time: the stack keeps it until its next
// frame.

#include <vector>

#include "framework/flow/FlowMessageFilters.h"
#include "framework/flow/IFlowStack.h"
#include "framework/flow/IFlowState.h"
#include "framework/flow/IFlowView.h"
#include "framework/flow/IFlowViewProvider.h"
#include "framework/flow/LifecycleHooks.h"
#include "framework/fsm/ExecFSM.h"

// clang-format off
#define FLOW_STATE_STAGES(STAGE) \
    STAGE(Initializing) STAGE(Unattached) STAGE(Attaching) STAGE(Attached) STAGE(Active) STAGE(Busy) \
    STAGE(Backgrounding) STAGE(Backgrounded) STAGE(Foregrounding) STAGE(Deactivated) STAGE(Detaching)

#define FLOW_STATE_TRANSITIONS(TRANSITION) \
    TRANSITION(Uninitialized, Initialize,             Initializing) \
    TRANSITION(Initializing,  CompleteInitialization, Unattached) \
    TRANSITION(Unattached,    Attach,                 Attaching) \
    TRANSITION(Attaching,     CompleteAttachment,     Attached) \
    TRANSITION(Attached,      Activate,               Active) \
    TRANSITION(Active,        EnterBusy,              Busy) \
    TRANSITION(Busy,          ExitBusy,               Active) \
    TRANSITION(Active,        Deactivate,             Deactivated) \
    TRANSITION(Deactivated,   Background,             Backgrounding) \
    TRANSITION(Backgrounding, CompleteBackgrounding,  Backgrounded) \
    TRANSITION(Backgrounded,  Foreground,             Foregrounding) \
    TRANSITION(Foregrounding, CompleteForegrounding,  Attached) \
    TRANSITION(Deactivated,   Detach,                 Detaching) \
    TRANSITION(Detaching,     CompleteDetachment,     Unattached)
// clang-format on

namespace Veskar::Framework::Flow {

using FlowStateFSM = FSM::ExecFSM<FlowStateFSMStateEnum, FlowStateFSMTransitionEnum>;

class FlowState : public IFlowState {
public:
    using StateEnum = FlowStateFSMStateEnum;
    using TransitionEnum = FlowStateFSMTransitionEnum;
    using ProcessResult = IFlowMessage::ProcessResult;

    FlowState();
    ~FlowState() override;

    /// The name of the class, without its namespace.
    std::string Name() const override;
    StateEnum CurrentState() const final { return _fsm.CurrentState(); }
    bool Initialized() const { return CurrentState() > StateEnum::Initializing; }
    float Progress() const final { return _progress; }
    void SetProgress(float progress) { _progress = progress; }
    bool OccupySpace() const override { return true; }
    IFlowMessageFilterList& MessageFilterList() final { return _messageFilterList; }

    void OnWillAttach() override {}
    void OnWillForeground() override {}
    void OnDropped() override;

    RequestStatus TryInitialize(ResultDelegate onResult = {}) final;
    /// A state belongs to one stack for as long as that lives: any other gets `Error_AlreadyStacked`.
    RequestStatus TryAttach(IFlowStack& stack, ResultDelegate onResult = {}) final;
    RequestStatus TryActivate(ResultDelegate onResult = {}) final;
    /// While busy a state processes no messages, and nothing can be pushed over it.
    RequestStatus TryBusy(ResultDelegate onResult = {}) final;
    RequestStatus TryUnbusy(ResultDelegate onResult = {}) final;
    RequestStatus TryBackground(ResultDelegate onResult = {}) final;
    RequestStatus TryForeground(ResultDelegate onResult = {}) final;
    RequestStatus TryDeactivate(ResultDelegate onResult = {}) final;
    RequestStatus TryDetach(ResultDelegate onResult = {}) final;

    /// Queues the message if the filter list lets it pass.
    void ReceiveMessage(std::shared_ptr<const IFlowMessage> message) override;
    /// Updates the view, then the machine, and empties the message queue.
    void Update() final;

protected:
    FLOW_STATE_STAGES(FLOW_DECLARE_STAGE_HOOKS)
    FLOW_STATE_TRANSITIONS(FLOW_DECLARE_TRANSITION_HOOK)

    /// Hands the queued messages to `ProcessMessage`, up to the first that is actioned exclusively or moves the state
    /// on: whoever closes, or opens something above, hears no more of that frame.
    virtual void ProcessMessages();
    /// Whoever overrides it leaves to the base what he has no answer for: a development build notes such an input.
    virtual ProcessResult ProcessMessage(const IFlowMessage& message);

    /// Ends the request under way with an error: for a stage that finds it cannot complete.
    void FailTransition(const std::string& reason);

    FlowStateFSM _fsm;
    Ref<IFlowStack> _stack;  ///< set from attaching on, and kept after detaching
    std::shared_ptr<IFlowViewProvider> _viewProvider;
    std::shared_ptr<IFlowView> _view;

private:
    using Requests = LifecycleRequests<StateEnum, TransitionEnum, FlowStateTransitionRequestStatusEnum>;

    void OnFSMStateEntered();

    std::unique_ptr<Requests> _requests;
    std::vector<std::shared_ptr<const IFlowMessage>> _messageQueue;
    FlowMessageFilterList _messageFilterList;
    float _progress = 0;
};

}  // namespace Veskar::Framework::Flow
