#pragma once

// Decides in every physics step what a trooper does. Every transition's condition is asked, in their order; of those
// that hold the lowest priority wins, the earlier of equals, and with none he is in the default state. A switch runs
// the old state's `Exit` to its end before the new one is entered. Meanwhile nothing is updated or asked.

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Mirel::Game::Squads {

struct ITrooperState {
    virtual ~ITrooperState() = default;
    virtual void Enter() {}
    virtual void OnUpdate(float /*deltaTime*/) {}
    virtual void OnFixedUpdate(float /*deltaTime*/) {}
    virtual Routine Exit() = 0;
};

struct TrooperStateTransition {
    std::function<bool()> IsSatisfied;
    std::uint32_t Priority = 0;  // the largest never wins
    std::shared_ptr<ITrooperState> State;
};

class TrooperStateMachine final : public Component {
public:
    void Initialise(std::shared_ptr<ITrooperState> defaultState, std::vector<TrooperStateTransition> transitions);
    /// Breaks off a switch and forgets all states: the next step leaves the present one for none.
    void Stop();

    void OnFrame() override;
    void OnPhysicsStep() override;

private:
    std::shared_ptr<ITrooperState> SelectState() const;
    Routine SwitchTo(std::shared_ptr<ITrooperState> next);

    std::shared_ptr<ITrooperState> _currentState;
    std::shared_ptr<ITrooperState> _defaultState;
    std::vector<TrooperStateTransition> _transitions;
    RoutineHandle _switch;

    ORVANE_MEMBERS(TrooperStateMachine, ())
};

}  // namespace Veskar::Mirel::Game::Squads
