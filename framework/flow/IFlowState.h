#pragma once

#include "engine/base/Ref.h"
#include "framework/flow/IFlowMessage.h"
#include "framework/flow/TransitionStatus.h"

namespace Veskar::Framework::Flow {

struct IFlowStack;

enum class FlowStateFSMStateEnum {
    Uninitialized,
    Initializing,
    Unattached,
    Attaching,
    Attached,
    Active,
    Busy,
    Backgrounding,
    Backgrounded,
    Foregrounding,
    Deactivated,
    Detaching,
};
ORVANE_ENUM(FlowStateFSMStateEnum, Uninitialized, Initializing, Unattached, Attaching, Attached, Active, Busy,
            Backgrounding, Backgrounded, Foregrounding, Deactivated, Detaching)

enum class FlowStateFSMTransitionEnum {
    Initialize,
    CompleteInitialization,
    Attach,
    CompleteAttachment,
    Activate,
    EnterBusy,
    ExitBusy,
    Background,
    CompleteBackgrounding,
    Foreground,
    CompleteForegrounding,
    Deactivate,
    Detach,
    CompleteDetachment,
};
ORVANE_ENUM(FlowStateFSMTransitionEnum, Initialize, CompleteInitialization, Attach, CompleteAttachment, Activate,
            EnterBusy, ExitBusy, Background, CompleteBackgrounding, Foreground, CompleteForegrounding, Deactivate,
            Detach, CompleteDetachment)

enum class FlowStateTransitionRequestStatusEnum {
    OK_InProgress,
    OK_Complete,
    Error_InvalidTransition,
    Error_TransitionInProgress,
    Error_AlreadyStacked,
};

using FlowStateTransitionStatus = TransitionStatus<FlowStateTransitionRequestStatusEnum>;
using FlowStateTransitionResultDelegate = TransitionResultDelegate<FlowStateTransitionRequestStatusEnum>;

/// What a stack drives. No request throws, and each one ends by telling its callback.
struct IFlowState : Referable {
    using RequestStatus = std::shared_ptr<const FlowStateTransitionStatus>;
    using ResultDelegate = FlowStateTransitionResultDelegate;

    virtual ~IFlowState() = default;

    virtual std::string Name() const = 0;
    virtual FlowStateFSMStateEnum CurrentState() const = 0;
    virtual float Progress() const = 0;
    virtual bool OccupySpace() const = 0;
    virtual IFlowMessageFilterList& MessageFilterList() = 0;

    /// Ahead of its push; not of a swap.
    virtual void OnWillAttach() = 0;
    /// Ahead of the pop that makes it the top again.
    virtual void OnWillForeground() = 0;
    /// The stack has given up on this state after a failure, and updates it no more.
    virtual void OnDropped() = 0;
    /// After a failure that has left it active: makes what it shows take input again. False if that cannot be.
    virtual bool TryRestoreInput() { return true; }

    virtual RequestStatus TryInitialize(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryAttach(IFlowStack& stack, ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryActivate(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryBusy(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryUnbusy(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryBackground(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryForeground(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryDeactivate(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryDetach(ResultDelegate onResult = {}) = 0;

    virtual void ReceiveMessage(std::shared_ptr<const IFlowMessage> message) = 0;
    virtual void Update() = 0;
};

/// A stack that implements these hears from the states attached to it.
struct IFlowMessageListener {
    virtual ~IFlowMessageListener() = default;
    virtual void OnFlowMessageProcessed(const IFlowMessage& message, IFlowState& state,
                                        IFlowMessage::ProcessResult result) = 0;
};

struct IFlowStateListener {
    virtual ~IFlowStateListener() = default;
    virtual void OnFlowStateFSMStateChanged(IFlowState& state, FlowStateFSMStateEnum newState) = 0;
};

}  // namespace Veskar::Framework::Flow
