/*
 * Runs the lifecycle machine of a state and its queue of messages. Each Try method names the
 * transition to start and the stage at which the request is fulfilled, and one request object
 * follows it there. Every completed transition comes back through OnFSMStateEntered, which tells
 * the stack first and the request object second. Messages gather in the queue until Update has run
 * the view and the machine, and are then cleared.
 */
#include "framework/flow/FlowState.h"

#include "engine/base/Casts.h"
#include "engine/reflect/TypeInfo.h"
#include "framework/flow/FlowMessages.h"
#include "framework/flow/LifecycleRequests.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Flow {

FlowState::FlowState() : _requests(std::make_unique<Requests>(_fsm, CallbackMayRequest::Yes)) {
    // Added by hand because the stage list leaves it out: that list also declares the hooks, and
    // this stage has none there.
    _fsm.AddState(StateEnum::Uninitialized);
    FLOW_STATE_STAGES(FLOW_ADD_STAGE)
    FLOW_STATE_TRANSITIONS(FLOW_ADD_TRANSITION)
    _fsm.OnTransitionComplete.Subscribe(this, [this] { OnFSMStateEntered(); });
    _fsm.Start();
}

// Defaulted here, where LifecycleRequests is included, since the unique_ptr needs the complete
// type to delete it.
FlowState::~FlowState() = default;

std::string FlowState::Name() const {
    return ShortName(typeid(*this));
}

FlowState::RequestStatus FlowState::TryInitialize(ResultDelegate onResult) {
    // The goal is the stage after the one entered: Initialize leads to Initializing, and the
    // request is fulfilled at Unattached, once a hook has asked for CompleteInitialization.
    return _requests->Begin(TransitionEnum::Initialize, StateEnum::Unattached, std::move(onResult));
}

FlowState::RequestStatus FlowState::TryAttach(IFlowStack& stack, ResultDelegate onResult) {
    // The stack is remembered after detaching, so a popped state passes this check for the same
    // stack and fails it for another.
    if (_stack && _stack.Get() != &stack) {
        return Requests::Refuse(FlowStateTransitionRequestStatusEnum::Error_AlreadyStacked,
                                Name() + " belongs to another stack", std::move(onResult));
    }
    // Set before the transition begins, because OnFSMStateEntered looks the stack up as soon as
    // Attaching is entered. After the check above, the old value is either null or this same
    // stack, and a refused request puts it back.
    const Ref<IFlowStack> stackBefore = std::exchange(_stack, &stack);
    const RequestStatus status = _requests->Begin(TransitionEnum::Attach, StateEnum::Attached, std::move(onResult));
    if (FlowUtils::IsError(status->Status())) _stack = stackBefore;
    return status;
}

FlowState::RequestStatus FlowState::TryActivate(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::Activate, StateEnum::Active, std::move(onResult));
}

FlowState::RequestStatus FlowState::TryBusy(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::EnterBusy, StateEnum::Busy, std::move(onResult));
}

FlowState::RequestStatus FlowState::TryUnbusy(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::ExitBusy, StateEnum::Active, std::move(onResult));
}

FlowState::RequestStatus FlowState::TryBackground(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::Background, StateEnum::Backgrounded, std::move(onResult));
}

FlowState::RequestStatus FlowState::TryForeground(ResultDelegate onResult) {
    // Leads to Attached, just as attaching does, so an uncovered state needs a separate
    // TryActivate before it is active again.
    return _requests->Begin(TransitionEnum::Foreground, StateEnum::Attached, std::move(onResult));
}

FlowState::RequestStatus FlowState::TryDeactivate(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::Deactivate, StateEnum::Deactivated, std::move(onResult));
}

FlowState::RequestStatus FlowState::TryDetach(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::Detach, StateEnum::Unattached, std::move(onResult));
}

void FlowState::FailTransition(const std::string& reason) {
    _requests->Fail(reason);
}

void FlowState::OnDropped() {
    _requests->Fail(Name() + " was dropped by its stack");
}

void FlowState::OnFSMStateEntered() {
    // Before the first attach there is no stack, the cast gives null and the stages of
    // initialisation go unreported. The listener comes before the request object because
    // fulfilling a request may run a callback that starts the next one, and the stack would then
    // hear of the stages out of order.
    if (auto* listener = dynamic_cast<IFlowStateListener*>(_stack.Get())) {
        Guarded([&] { listener->OnFlowStateFSMStateChanged(*this, CurrentState()); });
    }
    _requests->OnTransitionComplete();
}

void FlowState::ReceiveMessage(std::shared_ptr<const IFlowMessage> message) {
    if (message && _messageFilterList.Filter(*message)) _messageQueue.push_back(std::move(message));
}

void FlowState::ProcessMessages() {
    // Fixed before the loop, so a message that arrives during processing is not handed out in this
    // pass. Such an arrival may reallocate the queue, but the reference below is to the message
    // itself and stays valid. If the second of three messages takes the state from Active to
    // Deactivated, the third is not processed.
    const std::size_t count = _messageQueue.size();
    const StateEnum stage = CurrentState();
    for (std::size_t index = 0; index < count && CurrentState() == stage; ++index) {
        const IFlowMessage& message = *_messageQueue[index];
        const ProcessResult result = ProcessMessage(message);
        if (auto* listener = dynamic_cast<IFlowMessageListener*>(_stack.Get())) {
            listener->OnFlowMessageProcessed(message, *this, result);
        }
        // Checked after the listener was told, so the exclusive message is reported too.
        if (result == ProcessResult::OK_ActionedExclusive) break;
    }
}

FlowState::ProcessResult FlowState::ProcessMessage(const IFlowMessage& message) {
    if (IsDevelopmentBuild && As<InputFlowMessage>(&message))
        Logging::LogUtils::DebugLogOnce(Format("{0} has no answer to the input \"{1}\"", Name(), message.AsString()));
    return ProcessResult::OK_Ignored;
}

void FlowState::Update() {
    try {
        // The view goes first so that a message it sends while updating is queued when the machine
        // runs. In the other order the queue would be cleared before the machine saw it.
        if (_view) _requests->Attempt([this] { _view->Update(); });
        _requests->Attempt([this] { _fsm.Update(); });
    } catch (...) {
        _messageQueue.clear();  // or the message that threw would come back every frame
        throw;
    }
    _messageQueue.clear();
}

}  // namespace Veskar::Framework::Flow
