#pragma once

// The stack on which the screens of a scene run. It carries out one operation at a time: first the old top leaves
// (deactivated, then backgrounded or detached), then the new one arrives (initialised and attached, or foregrounded;
// then activated). Where no view animates, all of that happens inside the request. Requests that come meanwhile, from
// wherever, wait in a queue of ten, and at most one of them starts a frame.
//
// The stack never gets stuck. When a state fails, the failure is logged and the operation given up; the state that is
// then on top is brought back as by a pop, and one that cannot come back, or whose view cannot take input again, is
// dropped.

#include <deque>
#include <optional>
#include <vector>

#include "engine/base/Event.h"
#include "framework/flow/IFlowStack.h"
#include "framework/flow/IFlowState.h"
#include "framework/fsm/ExecFSM.h"

namespace Veskar::Framework::Flow {

enum class FlowStackFSMTransitionEnum {
    Push,
    CompletePush,
    Pop,
    CompletePop,
    Swap,
    CompleteSwap,
    Background,
    CompleteBackgrounding,
    Foreground,
    CompleteForegrounding,
};

/// The requests that wait, oldest first.
class FlowStackRequestQueueManager {
public:
    /// A negative size means no limit.
    explicit FlowStackRequestQueueManager(int bufferSize) : _bufferSize(bufferSize) {}

    int BufferSize() const { return _bufferSize; }
    bool HasPendingRequest() const { return !_buffer.empty(); }
    bool TryEnqueueRequest(FlowStackRequest request);
    /// An empty request when none waits.
    FlowStackRequest PopRequest();

private:
    std::deque<FlowStackRequest> _buffer;
    int _bufferSize;
};

class FlowStack : public IFlowStack, public IFlowMessageListener, public IFlowStateListener {
public:
    explicit FlowStack(std::string name = {});
    ~FlowStack() override;

    /// After every operation, given up or not, with the top: null on an empty stack.
    Event<IFlowState*> FlowStackTopStateChangedEvent;
    Event<IFlowState&, FlowStateFSMStateEnum> FlowStateFSMChangedEvent;
    Event<const IFlowMessage&, IFlowState&, IFlowMessage::ProcessResult> FlowMessageProcessedEvent;

    std::string Name() const override { return _name; }
    FlowStackFSMStateEnum State() const override { return _fsm.CurrentState(); }
    bool ReadyForRequest() const { return State() == FlowStackFSMStateEnum::Ready; }
    IFlowState* Top() const override;
    IFlowState* UnderTop() const;
    /// Bottom first.
    const std::vector<std::shared_ptr<IFlowState>>& States() const { return _stack; }

    /// Rejects, silently, when the queue is full. When its turn comes, a request that makes no sense is refused with a
    /// warning: a pop or swap on an empty stack, and a state that is missing or neither new nor detached.
    FlowStackRequestResponse RequestOperation(FlowStackRequest request) override;
    /// Starts a waiting request, then updates the leaving state, the arriving one, and all from the top down.
    void Update() override;
    /// For the stack's owner as it ends: lets go of every state, waiting ones first and then from the top down, since
    /// a popup may lean on the screen below it. No hook runs and no event is raised.
    void ReleaseStates();

    static FlowStackFSMTransitionEnum GetStartingTransitionEnumForOperationType(FlowStackOperationType type);
    static FlowStackFSMTransitionEnum GetCompletionTransitionEnumForOperationType(FlowStackOperationType type);
    /// Walks the state that is being pushed or swapped in up to `Active`, without waiting for the old top to leave.
    /// The stack's own operations never do that.
    void ProgressFlowState();

    void OnFlowStateFSMStateChanged(IFlowState& state, FlowStateFSMStateEnum newState) override;
    void OnFlowMessageProcessed(const IFlowMessage& message, IFlowState& state,
                                IFlowMessage::ProcessResult result) override;

private:
    using StatePointer = std::shared_ptr<IFlowState>;

    void BuildDefaultFSM();
    std::optional<std::string> ReasonToRefuse(const FlowStackRequest& request) const;
    void StateEntry_Pushing();
    void StateEntry_Popping();
    void StateEntry_Swapping();

    void AnnounceAndAdvance(void (IFlowState::*announce)());
    void AdvanceTransition();
    void AdvanceOutgoing();
    void AdvanceIncoming();
    IFlowState::ResultDelegate AdvanceOnResult();
    void GiveUp(const IFlowState& culprit, std::string reason);
    void BringBackTop();
    void CompleteOperation();

    bool IsStacked(const StatePointer& state) const;
    StatePointer TakeTop();
    void UpdateStates();

    std::string _name;
    FSM::ExecFSM<FlowStackFSMStateEnum, FlowStackFSMTransitionEnum> _fsm;
    FlowStackRequestQueueManager _queueManager;
    std::vector<StatePointer> _stack;

    FlowStackRequest _activeRequest;
    StatePointer _outgoingFlowState;
    StatePointer _incomingFlowState;
    bool _outgoingComplete = false;
    bool _recovering = false;  // the operation was given up, and the incoming state is the top being brought back

    std::vector<StatePointer> _released;  // left since the last frame: their own code may still be running
    std::vector<StatePointer> _updating;
};

}  // namespace Veskar::Framework::Flow
