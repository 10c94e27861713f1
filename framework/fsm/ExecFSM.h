#pragma once

#include <algorithm>

#include "framework/fsm/FSM.h"

namespace Veskar::Framework::FSM {

/// A machine whose states and transitions carry actions. A change of state runs, in this order: the old state's exit,
/// `OnStateExit`, the transition's action, the new state's first entry and entry, `OnStateEntry`.
template <class StateEnum, class TransitionEnum>
class ExecFSM : public FSM<StateEnum, TransitionEnum, FSMExecTransition<StateEnum, TransitionEnum>,
                           FSMExecState<StateEnum, TransitionEnum>> {
public:
    using StateObj = FSMExecState<StateEnum, TransitionEnum>;
    using TransitionObj = FSMExecTransition<StateEnum, TransitionEnum>;

    bool AddState(StateEnum state, FSMStateActions actions = {}) {
        return this->TryAddState(StateObj(state, std::move(actions)));
    }

    /// False when `from` has not been added, or has a transition of that name already.
    bool AddTransition(StateEnum from, TransitionEnum name, StateEnum to, FSMAction action = {}) {
        StateObj* state = this->TryGetState(from);
        return state && state->TryAddTransition(TransitionObj(from, to, name, std::move(action)));
    }

    /// Runs the current state's update action, then the waiting request. For the owner to call once a tick.
    void Update() {
        if (this->_currentStateObj) Run(this->_currentStateObj->Actions.Update);
        if (const auto pending = std::exchange(this->_pending, std::nullopt)) this->TryTransition(*pending);
    }

protected:
    void SetState(StateEnum state, const TransitionObj* transition) override {
        if (this->_currentStateObj) Run(this->_currentStateObj->Actions.Exit);
        if (this->Started()) this->OnStateExit.Raise(*this);
        if (transition) Run(transition->Action);

        this->MakeCurrent(state);
        const bool visited = CheckAndMarkStateVisited(state);
        if (const StateObj* entered = this->_currentStateObj) {
            if (!visited) Run(entered->Actions.FirstEntry);
            Run(entered->Actions.Entry);
        }
        this->OnStateEntry.Raise(*this);
    }

    /// True when the machine has been there before.
    bool CheckAndMarkStateVisited(StateEnum state) {
        if (std::find(_visitedStates.begin(), _visitedStates.end(), state) != _visitedStates.end()) return true;
        _visitedStates.push_back(state);
        return false;
    }

private:
    static void Run(const FSMAction& action) {
        if (action) action();
    }

    std::vector<StateEnum> _visitedStates;
};

}  // namespace Veskar::Framework::FSM
