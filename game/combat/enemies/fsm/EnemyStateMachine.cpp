#include "game/combat/enemies/fsm/EnemyStateMachine.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game::Enemies::FSM {

void EnemyStateMachine::Setup() {
    if (_playback != Playback::NotYet) Start();
}

void EnemyStateMachine::Start() {
    SetEnabled(true);
    _playback = Playback::Playing;
    for (const auto& state : _states) state->OnMachineStarting();
    if (!_states.empty()) ChangeState(0);
}

void EnemyStateMachine::Dispose() {
    _playback = Playback::Disposed;
    for (const auto& state : _states) state->Dispose();
}

void EnemyStateMachine::ChangeState(int index) {
    if (_currentState) _currentState->Exit();
    _currentState = _states.at(index).get();
    _currentState->Enter();
}

void EnemyStateMachine::ChangeState(const std::string& nextStateId) {
    const auto next = std::ranges::find(_states, nextStateId, &IEnemyState::StateId);
    if (next != _states.end()) return ChangeState(static_cast<int>(next - _states.begin()));

    if (_currentState) _currentState->Exit();
    Log::Error("No state with name: " + nextStateId, &GetObject());
}

void EnemyStateMachine::OnStart() {
    if (_playback == Playback::NotYet) Start();
}

void EnemyStateMachine::OnFrame() {
    if (!IsPlaying() || !_currentState) return;

    _currentState->Update(Clock::FrameTime());
    const ITransitionInfoProvider& transition = _currentState->TransitionInfo();
    if (transition.IsSatisfied()) ChangeState(transition.NextStateId());
}

}  // namespace Veskar::Mirel::Game::Enemies::FSM
