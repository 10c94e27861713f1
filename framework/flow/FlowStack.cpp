#include "framework/flow/FlowStack.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "framework/flow/FlowUtils.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Flow {

namespace {

using Operation = FlowStackOperationType;
using Stage = FlowStateFSMStateEnum;
using Transition = FlowStackFSMTransitionEnum;

constexpr int k_queueSize = 10;

bool IsInFront(const IFlowState& state) {
    return state.CurrentState() == Stage::Active || state.CurrentState() == Stage::Busy;
}

void UpdateGuarded(const std::shared_ptr<IFlowState>& state) {
    // One state's failure must not starve another that an operation waits for.
    if (IFlowState* updated = state.get()) Guarded([updated] { updated->Update(); });
}

}  // namespace

bool FlowStackRequestQueueManager::TryEnqueueRequest(FlowStackRequest request) {
    if (_bufferSize >= 0 && std::ssize(_buffer) >= _bufferSize) return false;
    _buffer.push_back(std::move(request));
    return true;
}

FlowStackRequest FlowStackRequestQueueManager::PopRequest() {
    if (_buffer.empty()) return {};
    FlowStackRequest oldest = std::move(_buffer.front());
    _buffer.pop_front();
    return oldest;
}

FlowStack::FlowStack(std::string name) : _name(std::move(name)), _queueManager(k_queueSize) {
    BuildDefaultFSM();
    _fsm.Start();
}

FlowStack::~FlowStack() {
    ReleaseStates();
}

void FlowStack::ReleaseStates() {
    // Emptied before the first destructor runs, which may look at the stack.
    std::vector<StatePointer> states = std::exchange(_stack, {});
    for (StatePointer& state : std::exchange(_released, {})) states.push_back(std::move(state));
    states.push_back(std::move(_outgoingFlowState));
    states.push_back(std::move(_incomingFlowState));
    _activeRequest = {};
    while (_queueManager.HasPendingRequest()) states.push_back(_queueManager.PopRequest().State);
    _recovering = false;
    _fsm.ForceState(FlowStackFSMStateEnum::Ready);

    while (!states.empty()) states.pop_back();
}

Transition FlowStack::GetStartingTransitionEnumForOperationType(Operation type) {
    if (type == Operation::Pop) return Transition::Pop;
    return type == Operation::Swap ? Transition::Swap : Transition::Push;
}

Transition FlowStack::GetCompletionTransitionEnumForOperationType(Operation type) {
    switch (type) {
        case Operation::Push: return Transition::CompletePush;
        case Operation::Pop: return Transition::CompletePop;
        case Operation::Swap: return Transition::CompleteSwap;
    }
    return Transition::Push;
}

void FlowStack::BuildDefaultFSM() {
    using enum FlowStackFSMStateEnum;
    _fsm.AddState(Ready);
    _fsm.AddState(Pushing, {.Entry = [this] { StateEntry_Pushing(); }});
    _fsm.AddState(Popping, {.Entry = [this] { StateEntry_Popping(); }});
    _fsm.AddState(Swapping, {.Entry = [this] { StateEntry_Swapping(); }});
    _fsm.AddState(Backgrounding);
    _fsm.AddState(Backgrounded);
    _fsm.AddState(Foregrounding);

    _fsm.AddTransition(Ready, Transition::Push, Pushing);
    _fsm.AddTransition(Pushing, Transition::CompletePush, Ready);
    _fsm.AddTransition(Ready, Transition::Pop, Popping);
    _fsm.AddTransition(Popping, Transition::CompletePop, Ready);
    _fsm.AddTransition(Ready, Transition::Swap, Swapping);
    _fsm.AddTransition(Swapping, Transition::CompleteSwap, Ready);
    _fsm.AddTransition(Ready, Transition::Background, Backgrounding);
    _fsm.AddTransition(Backgrounding, Transition::CompleteBackgrounding, Backgrounded);
    _fsm.AddTransition(Backgrounded, Transition::Foreground, Foregrounding);
    _fsm.AddTransition(Foregrounding, Transition::CompleteForegrounding, Ready);
}

IFlowState* FlowStack::Top() const {
    return _stack.empty() ? nullptr : _stack.back().get();
}

IFlowState* FlowStack::UnderTop() const {
    return _stack.size() < 2 ? nullptr : _stack[_stack.size() - 2].get();
}

FlowStackRequestResponse FlowStack::RequestOperation(FlowStackRequest request) {
    using enum FlowStackRequestResponseEnum;
    if (!ReadyForRequest()) return {request, _queueManager.TryEnqueueRequest(request) ? AcceptedPending : Rejected};
    if (const auto reason = ReasonToRefuse(request)) {
        Logging::LogUtils::WarningLog(Format("{0} refused: {1}", request.Type, *reason));
        return {request, Rejected};
    }
    _activeRequest = request;
    _fsm.TryTransition(GetStartingTransitionEnumForOperationType(request.Type));
    return {request, AcceptedImmediate};
}

std::optional<std::string> FlowStack::ReasonToRefuse(const FlowStackRequest& request) const {
    if (request.Type != Operation::Push && _stack.empty()) return "the stack is empty";
    if (request.Type == Operation::Pop) return std::nullopt;
    if (!request.State) return "there is no state";

    const Stage stage = request.State->CurrentState();
    if (stage == Stage::Uninitialized || stage == Stage::Unattached) return std::nullopt;
    return Format("{0} is {1}", request.State->Name(), stage);
}

void FlowStack::StateEntry_Pushing() {
    _outgoingFlowState = _stack.empty() ? nullptr : _stack.back();
    _incomingFlowState = _activeRequest.State;
    _outgoingComplete = !_outgoingFlowState;
    AnnounceAndAdvance(&IFlowState::OnWillAttach);
}

void FlowStack::StateEntry_Popping() {
    _outgoingFlowState = TakeTop();
    _incomingFlowState = _stack.empty() ? nullptr : _stack.back();
    _outgoingComplete = false;
    AnnounceAndAdvance(&IFlowState::OnWillForeground);
}

void FlowStack::StateEntry_Swapping() {
    _outgoingFlowState = TakeTop();
    _incomingFlowState = _activeRequest.State;
    _outgoingComplete = false;
    AdvanceTransition();
}

void FlowStack::AnnounceAndAdvance(void (IFlowState::*announce)()) {
    try {
        if (_incomingFlowState) (*_incomingFlowState.*announce)();
    } catch (...) {
        return GiveUp(*_incomingFlowState, MessageOf(std::current_exception()));
    }
    AdvanceTransition();
}

// Makes one request of one state, whose callback comes back here; or finds that the operation is over.
void FlowStack::AdvanceTransition() {
    if (!_outgoingComplete) return AdvanceOutgoing();
    if (_incomingFlowState) return AdvanceIncoming();
    CompleteOperation();
}

void FlowStack::AdvanceOutgoing() {
    IFlowState& state = *_outgoingFlowState;
    const bool staysBelow = _activeRequest.Type == Operation::Push;
    if (state.CurrentState() == (staysBelow ? Stage::Backgrounded : Stage::Unattached)) {
        _outgoingComplete = true;
        AdvanceTransition();
    } else if (state.CurrentState() != Stage::Deactivated) {
        state.TryDeactivate(AdvanceOnResult());
    } else if (staysBelow) {
        state.TryBackground(AdvanceOnResult());
    } else {
        state.TryDetach(AdvanceOnResult());
    }
}

void FlowStack::AdvanceIncoming() {
    IFlowState& state = *_incomingFlowState;
    if (IsInFront(state)) return CompleteOperation();
    switch (state.CurrentState()) {
        case Stage::Uninitialized: state.TryInitialize(AdvanceOnResult()); break;
        case Stage::Unattached: state.TryAttach(*this, AdvanceOnResult()); break;
        case Stage::Deactivated: state.TryBackground(AdvanceOnResult()); break;  // the only way back leads there
        case Stage::Backgrounded: state.TryForeground(AdvanceOnResult()); break;
        case Stage::Attached: state.TryActivate(AdvanceOnResult()); break;
        default: GiveUp(state, Format("It cannot go on from {0}", state.CurrentState()));
    }
}

IFlowState::ResultDelegate FlowStack::AdvanceOnResult() {
    return [self = Ref<FlowStack>(this)](const FlowStateTransitionStatus& status) {
        if (!self || self->ReadyForRequest()) return;  // a state may outlive its stack, or be released by it
        if (!FlowUtils::IsError(status.Status())) return self->AdvanceTransition();
        const StatePointer& asked = self->_outgoingComplete ? self->_incomingFlowState : self->_outgoingFlowState;
        self->GiveUp(*asked, status.ErrorMessage());
    };
}

void FlowStack::ProgressFlowState() {
    const StatePointer state = _activeRequest.State;
    if (!state) return;

    const auto goOn = [self = Ref<FlowStack>(this)](const FlowStateTransitionStatus& status) {
        if (self && !FlowUtils::IsError(status.Status())) self->ProgressFlowState();
    };
    switch (state->CurrentState()) {
        case Stage::Uninitialized: state->TryInitialize(goOn); break;
        case Stage::Unattached: state->TryAttach(*this, goOn); break;
        case Stage::Attached: state->TryActivate(goOn); break;
        default: break;
    }
}

void FlowStack::GiveUp(const IFlowState& culprit, std::string reason) {
    if (reason.ends_with('\n')) reason.pop_back();
    Logging::LogUtils::ErrorLog(Format("{0} failed in {1}: {2}", _activeRequest.Type, culprit.Name(), reason));

    // A top that fails on its way back has had its second chance. One that is active still must not stay deaf.
    const StatePointer top = _stack.empty() ? nullptr : _stack.back();
    const bool isLeftActive = top.get() == &culprit && culprit.CurrentState() == Stage::Active;
    if (_recovering || (isLeftActive && !top->TryRestoreInput())) TakeTop();
    for (const StatePointer& state : {std::move(_outgoingFlowState), std::move(_incomingFlowState)}) {
        if (!state || IsStacked(state)) continue;
        _released.push_back(state);
        Guarded([&] { state->OnDropped(); });
    }
    BringBackTop();
}

void FlowStack::BringBackTop() {
    _recovering = true;
    _outgoingComplete = true;
    if (_stack.empty() || IsInFront(*_stack.back())) return CompleteOperation();
    _incomingFlowState = _stack.back();
    AnnounceAndAdvance(&IFlowState::OnWillForeground);
}

void FlowStack::CompleteOperation() {
    const Operation operation = std::exchange(_activeRequest, {}).Type;
    if (!_recovering && operation != Operation::Pop) _stack.push_back(_incomingFlowState);
    if (_outgoingFlowState && operation != Operation::Push) _released.push_back(_outgoingFlowState);
    _incomingFlowState = _outgoingFlowState = nullptr;
    _recovering = false;

    // Inside the entry action this only queues the completion, so listeners find the stack still busy.
    _fsm.TryTransition(GetCompletionTransitionEnumForOperationType(operation));
    Guarded([this] { FlowStackTopStateChangedEvent.Raise(Top()); });
}

bool FlowStack::IsStacked(const StatePointer& state) const {
    return std::find(_stack.begin(), _stack.end(), state) != _stack.end();
}

FlowStack::StatePointer FlowStack::TakeTop() {
    StatePointer top = std::move(_stack.back());
    _stack.pop_back();
    return top;
}

void FlowStack::Update() {
    std::exchange(_released, {});
    if (ReadyForRequest() && _queueManager.HasPendingRequest()) RequestOperation(_queueManager.PopRequest());
    _fsm.Update();
    UpdateStates();
}

void FlowStack::UpdateStates() {
    UpdateGuarded(_outgoingFlowState);
    UpdateGuarded(_incomingFlowState);

    _updating.assign(_stack.rbegin(), _stack.rend());
    for (const StatePointer& state : _updating) {
        if (IsStacked(state)) UpdateGuarded(state);
    }
    _updating.clear();
}

void FlowStack::OnFlowStateFSMStateChanged(IFlowState& state, FlowStateFSMStateEnum newState) {
    FlowStateFSMChangedEvent.Raise(state, newState);
}

void FlowStack::OnFlowMessageProcessed(const IFlowMessage& message, IFlowState& state,
                                       IFlowMessage::ProcessResult result) {
    FlowMessageProcessedEvent.Raise(message, state, result);
}

}  // namespace Veskar::Framework::Flow
