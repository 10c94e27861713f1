#include "game/combat/enemies/fsm/Transitions.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "game/combat/enemies/data/StateData.h"

namespace Veskar::Mirel::Game::Enemies::FSM {

void DurationTransition::Update(float deltaTime) {
    _timer += deltaTime;
    if (_duration <= _timer) _isSatisfied = true;
}

void DurationTransition::Reset() {
    _timer = 0;
    _isSatisfied = false;
}

std::unique_ptr<ITransition> TransitionFactory::GetProvider(const Transition::ITransitionData* transitionData) {
    if (!IsExactly<Transition::DurationTransitionData>(transitionData)) throw ArgumentOutOfRangeError("transitionData");

    const auto& data = static_cast<const Transition::DurationTransitionData&>(*transitionData);
    return std::make_unique<DurationTransition>(data.StateDuration, data.NextStateId);
}

}  // namespace Veskar::Mirel::Game::Enemies::FSM
