#pragma once

// States and views each list their stages and transitions once. These macros turn such a list into overridable
// hooks, and again into the rows of the machine that calls them.
//
// A stage `Active` gives `StateFirstEntry_Active`, `StateEntry_Active`, `StateUpdate_Active` and `StateExit_Active`;
// a transition `Activate` gives `TransitionAction_Activate`.

#define FLOW_DECLARE_STAGE_HOOKS(Stage)       \
    virtual void StateFirstEntry_##Stage() {} \
    virtual void StateEntry_##Stage() {}      \
    virtual void StateUpdate_##Stage() {}     \
    virtual void StateExit_##Stage() {}

#define FLOW_DECLARE_TRANSITION_HOOK(From, Name, To) \
    virtual void TransitionAction_##Name() {}

#define FLOW_ADD_STAGE(Stage)                                                             \
    _fsm.AddState(StateEnum::Stage, {.FirstEntry = [this] { StateFirstEntry_##Stage(); }, \
                                     .Entry = [this] { StateEntry_##Stage(); },           \
                                     .Update = [this] { StateUpdate_##Stage(); },         \
                                     .Exit = [this] { StateExit_##Stage(); }});

#define FLOW_ADD_TRANSITION(From, Name, To) \
    _fsm.AddTransition(StateEnum::From, TransitionEnum::Name, StateEnum::To, [this] { TransitionAction_##Name(); });

namespace Veskar::Framework::Flow {

template <class StateEnum, class TransitionEnum, class StatusEnum>
class LifecycleRequests;

}
