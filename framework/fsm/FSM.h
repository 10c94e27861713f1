#pragma once

// A state machine that is built once, started, and then driven by requests. A request names a transition, not a
// target: the current state decides where it leads. One request may wait (it is "latent") while a transition runs,
// and follows inside the same call. The machine logs nothing and throws nothing of its own; when an action or a
// listener throws, the machine stays in the state it had reached, forgets the waiting request and can be used again.

#include <optional>

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"
#include "framework/fsm/FSMStructure.h"

namespace Veskar::Framework::FSM {

enum class FSMTransitionRequestResult {
    OK_Executed,
    OK_Pending,
    Error_InvalidTransition,
    Error_TransitionInProgress,
    Error_TransitionAlreadyPending,
};
ORVANE_ENUM(FSMTransitionRequestResult, OK_Executed, OK_Pending, Error_InvalidTransition, Error_TransitionInProgress,
            Error_TransitionAlreadyPending)

template <class StateEnum, class TransitionEnum, class TransitionObj = FSMTransition<StateEnum, TransitionEnum>,
          class StateObj = FSMState<StateEnum, TransitionEnum, TransitionObj>>
class FSM : public FSMStructure<StateEnum, StateObj> {
public:
    using Result = FSMTransitionRequestResult;

    Event<FSM&> OnStateExit;
    Event<FSM&> OnStateEntry;
    /// Raised when `Transitioning` is false again: a request made by a listener runs at once.
    Event<FSM&> OnTransitionComplete;

    StateEnum CurrentState() const { return _currentState; }
    bool Transitioning() const { return _transitioning; }
    bool Started() const { return _started; }
    std::optional<TransitionEnum> Pending() const { return _pending; }

    /// Enters the starting state. Later calls do nothing.
    void Start() {
        if (_started) return;
        SetState(this->StartingState(), nullptr);
        _started = true;
    }

    /// The transition of that name which leaves the current state, or null.
    const TransitionObj* CanTransition(TransitionEnum name) const {
        return _currentStateObj ? _currentStateObj->TryGetTransition(name) : nullptr;
    }

    /// Runs the transition and then whatever was queued during it. The result is that of the last one tried.
    Result TryTransition(TransitionEnum name, bool allowLatent = true, bool allowLatentOverwrite = false) {
        if (_transitioning) {
            return allowLatent ? TryLatentTransition(name, allowLatentOverwrite) : Result::Error_TransitionInProgress;
        }
        while (const TransitionObj* transition = CanTransition(name)) {
            Execute(*transition);
            OnTransitionComplete.Raise(*this);
            if (!_pending) return Result::OK_Executed;
            name = *_pending;
        }
        return Result::Error_InvalidTransition;
    }

    /// Queues the transition for the end of the running one or, outside a transition, for `ExecFSM::Update`.
    Result TryLatentTransition(TransitionEnum name, bool allowOverwrite = false) {
        if (_pending && !allowOverwrite) return Result::Error_TransitionAlreadyPending;
        if (!CanTransition(name)) return Result::Error_InvalidTransition;
        _pending = name;
        return Result::OK_Pending;
    }

    /// For recovering from a failure: stands in that state, with no action run, no event raised and nothing pending.
    void ForceState(StateEnum state) {
        _pending.reset();
        MakeCurrent(state);
    }

protected:
    virtual void SetState(StateEnum state, const TransitionObj*) {
        if (_started) OnStateExit.Raise(*this);
        MakeCurrent(state);
        OnStateEntry.Raise(*this);
    }

    void MakeCurrent(StateEnum state) {
        _currentState = state;
        _currentStateObj = this->TryGetState(state);
    }

    StateObj* _currentStateObj = nullptr;  ///< null before the start, and in a state that was never added
    std::optional<TransitionEnum> _pending;

private:
    void Execute(const TransitionObj& transition) {
        _transitioning = true;
        _pending.reset();
        try {
            SetState(transition.To, &transition);
        } catch (...) {
            _transitioning = false;
            _pending.reset();
            throw;
        }
        _transitioning = false;
    }

    StateEnum _currentState{};
    bool _transitioning = false;
    bool _started = false;
};

}  // namespace Veskar::Framework::FSM
