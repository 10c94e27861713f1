/*
 * Turns a progress share into the arc of a ring, and a lock flag into a lock object's visibility
 * and a named animation state.
 */
#include "game/arena/actions/ActionDisplays.h"

#include "engine/render/LineRenderer.h"
#include "engine/scene/SceneObject.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game::Interactables {

void ActionDisplay::DoUpdate(float progress) {
    _progressRenderer->Arc = 360 * Clamp01(progress);
}

void ActionItemIndicator::SetLocked(bool isLocked) {
    if (_lockedActionItem) _lockedActionItem->SetActive(isLocked);
    // Stored even while the indicator is out of play, so that OnEnabled has a state to play later.
    _state = isLocked ? "Locked" : "Unlocked";
    PlayState();
}

void ActionItemIndicator::PlayState() {
    if (_animationFsmMono && IsInPlay() && !_state.empty()) _animationFsmMono->GoToState(_state);
}

}  // namespace Veskar::Mirel::Game::Interactables
