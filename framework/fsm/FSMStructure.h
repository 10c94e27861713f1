#pragma once

// What a state machine is built from: states and transitions, both named by enumerations. Nothing is ever removed,
// and what was added keeps its address.

#include <functional>
#include <list>
#include <utility>
#include <vector>

namespace Veskar::Framework::FSM {

/// The moments at which an `ExecFSM` runs an action.
enum class FSMEventType { StateFirstEntry, StateEntry, StateUpdate, StateExit, Transition };

/// May be empty: nothing happens then.
using FSMAction = std::function<void()>;

template <class StateEnum, class TransitionEnum>
struct FSMTransition {
    StateEnum From{};  ///< descriptive only: a transition leaves the state it was added to
    StateEnum To{};
    TransitionEnum Transition{};
};

template <class StateEnum, class TransitionEnum>
struct FSMExecTransition : FSMTransition<StateEnum, TransitionEnum> {
    FSMExecTransition(StateEnum from, StateEnum to, TransitionEnum transition, FSMAction action = {})
        : FSMTransition<StateEnum, TransitionEnum>{from, to, transition}, Action(std::move(action)) {}

    FSMAction Action;
};

template <class StateEnum, class TransitionEnum, class TransitionObj = FSMTransition<StateEnum, TransitionEnum>>
class FSMState {
public:
    explicit FSMState(StateEnum state) : _state(state) {}

    StateEnum State() const { return _state; }

    /// False when the name is taken: the first one stays.
    bool TryAddTransition(TransitionObj transition) {
        if (TryGetTransition(transition.Transition)) return false;
        _permittedTransitions.push_back(std::move(transition));
        return true;
    }

    const TransitionObj* TryGetTransition(TransitionEnum name) const {
        for (const TransitionObj& transition : _permittedTransitions) {
            if (transition.Transition == name) return &transition;
        }
        return nullptr;
    }

    std::vector<TransitionEnum> GetImplementedTransitions() const {
        std::vector<TransitionEnum> names;
        for (const TransitionObj& transition : _permittedTransitions) names.push_back(transition.Transition);
        return names;
    }

private:
    StateEnum _state;
    std::list<TransitionObj> _permittedTransitions;
};

struct FSMStateActions {
    FSMAction FirstEntry;  ///< once in the life of the machine, ahead of `Entry`
    FSMAction Entry;
    FSMAction Update;
    FSMAction Exit;
};

template <class StateEnum, class TransitionEnum>
struct FSMExecState : FSMState<StateEnum, TransitionEnum, FSMExecTransition<StateEnum, TransitionEnum>> {
    explicit FSMExecState(StateEnum state, FSMStateActions actions = {})
        : FSMExecState::FSMState(state), Actions(std::move(actions)) {}

    FSMStateActions Actions;
};

template <class StateEnum, class StateObj>
class FSMStructure {
public:
    FSMStructure() = default;
    FSMStructure(const FSMStructure&) = delete;
    FSMStructure& operator=(const FSMStructure&) = delete;
    virtual ~FSMStructure() = default;

    StateEnum StartingState() const { return _startingState; }
    void SetStartingState(StateEnum state) { _startingState = state; }

    /// False when the name is taken or the state is not valid.
    bool TryAddState(StateObj state) {
        if (TryGetState(state.State()) || !IsStateValid(state)) return false;
        _states.push_back(std::move(state));
        return true;
    }

    StateObj* TryGetState(StateEnum name) {
        for (StateObj& state : _states) {
            if (state.State() == name) return &state;
        }
        return nullptr;
    }

    std::vector<StateEnum> GetImplementedStates() const {
        std::vector<StateEnum> names;
        for (const StateObj& state : _states) names.push_back(state.State());
        return names;
    }

protected:
    virtual bool IsStateValid(const StateObj&) const { return true; }

private:
    std::list<StateObj> _states;
    StateEnum _startingState{};
};

}  // namespace Veskar::Framework::FSM
