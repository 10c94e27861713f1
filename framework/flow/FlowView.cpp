/*
 * Runs the lifecycle machine of a view and keeps its inputs in step with it. The Try methods hand
 * transitions and goal stages to one request object, which hears of each completed transition from
 * the machine. Setting a parent state registers the inputs and clearing it lets them go, while
 * every change of input state or hold-back is passed on to the registered inputs. Messages go the
 * other way, through the view to the parent state.
 */
#include "framework/flow/FlowView.h"

#include "framework/flow/LifecycleRequests.h"

namespace Veskar::Framework::Flow {

FlowView::FlowView() : _requests(std::make_unique<Requests>(_fsm, CallbackMayRequest::No)) {
    _fsm.AddState(StateEnum::Uninitialized);
    FLOW_VIEW_STAGES(FLOW_ADD_STAGE)
    FLOW_VIEW_TRANSITIONS(FLOW_ADD_TRANSITION)
    _fsm.OnTransitionComplete.Subscribe(this, [this] { _requests->OnTransitionComplete(); });
    _fsm.Start();
}

FlowView::~FlowView() = default;

void FlowView::SetParentFlowState(IFlowState* state) {
    // Setting the same parent again does not register the inputs anew; screens that gain inputs
    // later call InitializeInputs themselves.
    if (_parentFlowState == Ref(state)) return;
    _parentFlowState = state;
    OnParentFlowStateChanged();
}

void FlowView::OnParentFlowStateChanged() {
    _parentFlowState ? InitializeInputs() : DeregisterAllInputs();
}

void FlowView::InitializeInputs() {
    // RegisterInputs does not look for duplicates, so without this a second call would list each
    // input twice.
    _inputs.clear();
    RegisterInputs(FindEmbeddedInputs());
}

void FlowView::RegisterInputs(const std::vector<IFlowInput*>& inputs) {
    for (IFlowInput* input : inputs) {
        if (!input) continue;
        input->Integrate();
        input->SetParentView(this);
        // A new input gets the current state at once, as OnInputStateChanged only runs when
        // something changes.
        input->SetParentState(StateOfInputs());
        _inputs.push_back(RefToInterface(input));
    }
}

void FlowView::DeregisterInputs(const std::vector<IFlowInput*>& inputs) {
    for (IFlowInput* input : inputs) {
        if (!input) continue;
        input->SetParentView(nullptr);
        std::erase(_inputs, input);
    }
}

void FlowView::DeregisterAllInputs() {
    // Works on a copy, since DeregisterInputs erases from the list. Inputs already destroyed show
    // up as null and are skipped there, which leaves their empty references to the final clear.
    std::vector<IFlowInput*> all;
    for (const Ref<IFlowInput>& input : _inputs) all.push_back(input.Get());
    DeregisterInputs(all);
    _inputs.clear();
}

void FlowView::SetInputState(FlowInputState state) {
    if (std::exchange(_inputState, state) != state) OnInputStateChanged();
}

void FlowView::OnInputStateChanged() {
    // Iterates over a copy, because an input's reaction may register or deregister others and so
    // invalidate iterators into the list.
    for (const Ref<IFlowInput>& input : std::vector(_inputs)) {
        if (input) input->SetParentState(StateOfInputs());
    }
}

void FlowView::HoldBackInputs(bool areHeldBack) {
    if (std::exchange(_areInputsHeldBack, areHeldBack) != areHeldBack) OnInputStateChanged();
}

FlowInputState FlowView::StateOfInputs() const {
    // The enum runs from most to least responsive, so the maximum is the stricter state: held
    // back, Interactive becomes Unresponsive, while Grey stays Grey.
    return _areInputsHeldBack ? std::max(_inputState, FlowInputState::Unresponsive) : _inputState;
}

void FlowView::SendMessageToParentFlowState(std::shared_ptr<const IFlowMessage> message) {
    // Without a parent the message is dropped.
    if (_parentFlowState) _parentFlowState->ReceiveMessage(std::move(message));
}

FlowView::RequestStatus FlowView::TryInitialize(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::Initialize, StateEnum::Dismissed, std::move(onResult));
}

FlowView::RequestStatus FlowView::TryPresent(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::Present, StateEnum::Presented, std::move(onResult));
}

FlowView::RequestStatus FlowView::TryBeginInteraction() {
    return _requests->Begin(TransitionEnum::BeginInteraction, StateEnum::Interactive, {});
}

FlowView::RequestStatus FlowView::TryEndInteraction() {
    // Presented is the stage from which both Background and Dismiss start, so an interactive view
    // has to pass through here before either.
    return _requests->Begin(TransitionEnum::EndInteraction, StateEnum::Presented, {});
}

FlowView::RequestStatus FlowView::TryPauseInteraction() {
    return _requests->Begin(TransitionEnum::PauseInteraction, StateEnum::Presented, {});
}

FlowView::RequestStatus FlowView::TryResumeInteraction() {
    return _requests->Begin(TransitionEnum::ResumeInteraction, StateEnum::Interactive, {});
}

FlowView::RequestStatus FlowView::TryBackground(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::Background, StateEnum::Backgrounded, std::move(onResult));
}

FlowView::RequestStatus FlowView::TryForeground(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::Foreground, StateEnum::Presented, std::move(onResult));
}

FlowView::RequestStatus FlowView::TryDismiss(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::Dismiss, StateEnum::Dismissed, std::move(onResult));
}

FlowView::RequestStatus FlowView::TryDestroy(ResultDelegate onResult) {
    return _requests->Begin(TransitionEnum::Destroy, StateEnum::Destroyed, std::move(onResult));
}

void FlowView::Withdraw() {
    // Failed before the stage is forced, so that a dismissal under way ends as an error although
    // the view lands on the very stage it aimed at.
    _requests->Fail("The view was withdrawn");
    // Lands on a stage from which the view can start again: one caught in Presenting goes to
    // Dismissed, one caught in Initializing back to Uninitialized.
    _fsm.ForceState(Initialized() ? StateEnum::Dismissed : StateEnum::Uninitialized);
    SetInputState(FlowInputState::Unresponsive);
}

void FlowView::Update() {
    _requests->Attempt([this] { _fsm.Update(); });
}

}  // namespace Veskar::Framework::Flow
