#include "game/screens/run/FSRunOver.h"

#include "engine/base/Clock.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/screens/run/TransitionScreen.h"

namespace Veskar::Mirel::Game {

void FSRunOver::StateUpdate_Active() {
    FSBase::StateUpdate_Active();
    _secondsLeft -= Clock::UnscaledFrameTime();
    if (_secondsLeft > 0) return;

    Stats::StatModifierSystem::GetInstance().ClearAllStatModifiers();
    _stack->Swap(std::make_shared<FSTransitionScreen>(GameSceneName, _gameTransitionData));
}

}  // namespace Veskar::Mirel::Game
