/*
 * Counts down in unscaled frame time, so a changed time scale does not stretch the wait, then
 * clears the run's stat modifiers before swapping in the transition.
 */
#include "game/shell/FSRunOver.h"

#include "engine/base/Clock.h"
#include "game/shell/TransitionScreen.h"
#include "game/stats/StatModifierSystem.h"

namespace Veskar::Mirel::Game {

void FSRunOver::StateUpdate_Active() {
    FSBase::StateUpdate_Active();
    _secondsLeft -= Clock::UnscaledFrameTime();
    if (_secondsLeft > 0) return;

    Stats::StatModifierSystem::GetInstance().ClearAllStatModifiers();
    _stack->Swap(std::make_shared<FSTransitionScreen>(GameSceneName, _gameTransitionData));
}

}  // namespace Veskar::Mirel::Game
