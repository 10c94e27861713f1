/*
 * Sets out how a flow state drives what it shows: the stages of a view, the transitions between
 * them, and the requests by which a state moves its view along. A request hands back a shared
 * status that changes in place, so the caller can keep it and look again later, or pass a callback
 * where one is accepted. Messages run the other way, from the view up to its parent state.
 */
#pragma once

#include "engine/base/Ref.h"
#include "framework/flow/IFlowInput.h"
#include "framework/flow/TransitionStatus.h"

namespace Veskar::Framework::Flow {

// Pointers to these are all that is needed below, so their headers can stay out.
struct IFlowMessage;
struct IFlowState;

// `ORVANE_ENUM` repeats these names, so the two lists have to change together.
enum class FlowViewFSMStateEnum {
    Uninitialized,
    Initializing,
    Dismissed,
    Presenting,
    Presented,
    Interactive,
    Backgrounding,
    Backgrounded,
    Foregrounding,
    Hiding,
    Hidden,
    Reappearing,
    ReadyToDismiss,
    Dismissing,
    Destroying,
    Destroyed,
};
ORVANE_ENUM(FlowViewFSMStateEnum, Uninitialized, Initializing, Dismissed, Presenting, Presented, Interactive,
            Backgrounding, Backgrounded, Foregrounding, Hiding, Hidden, Reappearing, ReadyToDismiss, Dismissing,
            Destroying, Destroyed)

enum class FlowViewFSMTransitionEnum {
    Initialize,
    CompleteInitialization,
    Present,
    CompletePresentation,
    BeginInteraction,
    PauseInteraction,
    ResumeInteraction,
    Background,
    CompleteBackgrounding,
    Foreground,
    CompleteForegrounding,
    // `Hide` and `Reappear`, like the `Complete...` transitions, have no request in `IFlowView`; a
    // caller of the interface cannot ask for them by name.
    Hide,
    CompleteHiding,
    Reappear,
    CompleteReappearing,
    EndInteraction,
    Dismiss,
    CompleteDismissal,
    Destroy,
    CompleteDestruction,
};
ORVANE_ENUM(FlowViewFSMTransitionEnum, Initialize, CompleteInitialization, Present, CompletePresentation,
            BeginInteraction, PauseInteraction, ResumeInteraction, Background, CompleteBackgrounding, Foreground,
            CompleteForegrounding, Hide, CompleteHiding, Reappear, CompleteReappearing, EndInteraction, Dismiss,
            CompleteDismissal, Destroy, CompleteDestruction)

enum class FlowViewTransitionRequestStatusEnum {
    // The value a new status starts with; a request ends when it changes to one of the others.
    OK_InProgress,
    OK_Complete,
    // Also the end of a request whose hook threw, not just of one that the machine refused.
    Error_InvalidTransition,
    // Refuses the new request; the one already under way goes on.
    Error_TransitionInProgress,
};

using FlowViewTransitionStatus = TransitionStatus<FlowViewTransitionRequestStatusEnum>;
using FlowViewTransitionResultDelegate = TransitionResultDelegate<FlowViewTransitionRequestStatusEnum>;

/// What a state shows. No request throws, and each one ends by telling its callback.
struct IFlowView : Referable {
    using RequestStatus = std::shared_ptr<const FlowViewTransitionStatus>;
    using ResultDelegate = FlowViewTransitionResultDelegate;

    virtual ~IFlowView() = default;

    virtual IFlowState* ParentFlowState() const = 0;
    virtual FlowViewFSMStateEnum CurrentState() const = 0;
    virtual FlowInputState InputState() const = 0;
    virtual void SetParentFlowState(IFlowState* state) = 0;
    virtual void SetInputState(FlowInputState state) = 0;
    virtual void OnWillForeground() = 0;

    virtual RequestStatus TryInitialize(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryPresent(ResultDelegate onResult = {}) = 0;
    // The four interaction requests take no callback, so the returned status is where their
    // outcome can be read.
    virtual RequestStatus TryBeginInteraction() = 0;
    virtual RequestStatus TryEndInteraction() = 0;
    virtual RequestStatus TryPauseInteraction() = 0;
    virtual RequestStatus TryResumeInteraction() = 0;
    virtual RequestStatus TryBackground(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryForeground(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryDismiss(ResultDelegate onResult = {}) = 0;
    virtual RequestStatus TryDestroy(ResultDelegate onResult = {}) = 0;
    /// After a failure: leaves the screen at once, running no action, so that it covers nothing and can be shown again.
    virtual void Withdraw() = 0;

    virtual void SendMessageToParentFlowState(std::shared_ptr<const IFlowMessage> message) = 0;
    virtual void Update() = 0;
};

}  // namespace Veskar::Framework::Flow
