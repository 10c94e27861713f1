/*
 * Passes timeline signals on to a hero or a state machine that was handed over beforehand.
 */
#include "game/arena/cutscenes/CeremonySignals.h"

#include "game/combat/hero/Player.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game {

void PlayerSignal::Initialise(Player& player, const IViewBoundsProvider& viewBoundsProvider) {
    _player = player;
    _viewBoundsProvider = &viewBoundsProvider;
}

void PlayerSignal::OnSignal() {
    // Testing the hero is enough, because Initialise sets both members together: without a hero
    // the provider may still be null.
    if (_player) _player->Initialise(*_viewBoundsProvider);
}

void AnimationFSMMonoSignal::Initialise(Framework::Animation::AnimationFSMMono* animFsmMono) {
    _animFsmMono = animFsmMono;
}

void AnimationFSMMonoSignal::OnSignal(const std::string& trigger) {
    if (_animFsmMono) _animFsmMono->GoToState(trigger);
}

}  // namespace Veskar::Mirel::Game
