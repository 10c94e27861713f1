/*
 * Tells whether a request has failed and whether a view is past its initialisation, and holds the
 * colours for stacks and states.
 */
#pragma once

#include "engine/base/Colour.h"
#include "framework/flow/IFlowState.h"
#include "framework/flow/IFlowView.h"
#include "framework/flow/IFlowViewProvider.h"
#include "framework/fsm/FSM.h"

namespace Veskar::Framework::Flow::FlowUtils {

inline constexpr Colour k_flowStackColor{0.5f, 0.3f, 0.9f, 1.f};
inline constexpr Colour k_flowStateColor{0.7f, 0.9f, 0.7f, 1.f};

// Relies on the order of the enum: Error_InvalidTransition has to stay the first of the errors,
// with no successful status behind it. The next two overloads depend on the same order in theirs.
constexpr bool IsError(FlowStateTransitionRequestStatusEnum status) {
    return status >= FlowStateTransitionRequestStatusEnum::Error_InvalidTransition;
}

constexpr bool IsError(FlowViewTransitionRequestStatusEnum status) {
    return status >= FlowViewTransitionRequestStatusEnum::Error_InvalidTransition;
}

constexpr bool IsError(FSM::FSMTransitionRequestResult result) {
    return result >= FSM::FSMTransitionRequestResult::Error_InvalidTransition;
}

// Compares with a single value, so a further error added to this enum would not count until it is
// named here.
constexpr bool IsError(IFlowViewProvider::RequestStatusEnum status) {
    return status == IFlowViewProvider::RequestStatusEnum::Error_NotFound;
}

inline bool IsInitialized(const IFlowView& view) {
    return view.CurrentState() > FlowViewFSMStateEnum::Initializing;
}

}  // namespace Veskar::Framework::Flow::FlowUtils
