#pragma once

// What a scripted enemy has in place of a damage mode: a ring of states, each of which names the next. The machine
// starts by itself when the enemy is first in play, runs once a frame, and holds still while it is disabled.

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/combat/enemies/fsm/Transitions.h"

namespace Veskar::Mirel::Game::Enemies::FSM {

struct IEnemyState {
    virtual ~IEnemyState() = default;
    virtual const std::string& StateId() const = 0;
    virtual const ITransitionInfoProvider& TransitionInfo() const = 0;
    virtual void Enter() = 0;
    virtual void Exit() = 0;
    virtual void Update(float deltaTime) = 0;

    // These two reach every state, current or not.
    virtual void OnMachineStarting() {}
    virtual void Dispose() = 0;
};

class EnemyStateMachine final : public Component {
public:
    void Initialise(std::vector<std::unique_ptr<IEnemyState>> states) { _states = std::move(states); }

    /// At each spawn by a phase: every life begins in the first state. One that is yet to start does so by itself.
    void Setup();
    /// Enables the machine, gives the states their weapons back if they have lost them, and enters the first.
    void Start();
    /// Stops it, and takes all weapons away.
    void Dispose();

    void ChangeState(int index);
    /// With an unknown id, the state that was left stays current, and so tries again when its time is up.
    void ChangeState(const std::string& nextStateId);

    bool IsPlaying() const { return _playback == Playback::Playing; }
    /// Null before the first start.
    const IEnemyState* CurrentState() const { return _currentState; }

    void OnStart() override;
    void OnFrame() override;

private:
    enum class Playback { NotYet, Playing, Disposed };

    std::vector<std::unique_ptr<IEnemyState>> _states;
    IEnemyState* _currentState = nullptr;
    Playback _playback = Playback::NotYet;
};

}  // namespace Veskar::Mirel::Game::Enemies::FSM
