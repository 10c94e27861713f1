/*
 * Picks a piece of work near the hero and reports how far the trooper has got with it.
 * GetUpdatedState keeps the current choice while it stands and otherwise searches in the same
 * call. Activate marks the point from which he no longer turns back, and Deactivate frees him to
 * choose again.
 */
#include "game/arena/squad/abilities/ActionAbilityProvider.h"

#include "game/arena/ground/Slots.h"
#include "game/arena/squad/abilities/ActionApproach.h"
#include "game/arena/squad/abilities/FindNearest.h"

namespace Veskar::Mirel::Game::Squads::Providers {
namespace {

// With a SearchRadius of 10 he turns back only beyond 15. Work at 12 from the hero is thus neither
// taken up nor dropped, and he does not waver at the edge.
constexpr float k_leaveFactor = 1.5f;  // he lets the hero go a little farther than he looks for work

}  // namespace

ActionAbilityProvider::ActionAbilityProvider(Ref<Transform> playerTransform, const ActionAbilityData& data,
                                             const TrooperData& trooperData,
                                             std::shared_ptr<FollowTransformMover> mover, ActionsContainerData& actions)
    : _playerTransform(playerTransform),
      _actionAbilityData(data),
      _trooperData(trooperData),
      _followTransformMover(std::move(mover)),
      _actionsContainerData(actions) {}

AbilityState ActionAbilityProvider::GetUpdatedState() {
    if (_currentProgressAction && !_hasSetToWork && ShouldTurnBack()) _currentProgressAction = nullptr;
    if (_currentProgressAction) return StateOfApproach(*_currentProgressAction, *_followTransformMover);

    const auto isOpen = [this](const Progressable& action) {
        // Kinds are compared by address: the action must name the very record that this trooper
        // was built from, not one with equal values.
        return action.SupportedTrooper() == &_trooperData && action.IsProcessed() && !action.IsStarted() &&
               !action.IsCompleted();
    };
    Progressable* found = FindNearest(_actionsContainerData.Find(), _playerTransform, _actionAbilityData.SearchRadius,
                                      Tie::Earlier, isOpen);
    if (!found) return AbilityState::Unavailable;

    _currentProgressAction = {found, found->ThisUse()};
    // Without this reset the mark from his last work would carry over, and he would never turn
    // back from the new one.
    _hasSetToWork = false;
    return SetOut(*_followTransformMover);
}

bool ActionAbilityProvider::ShouldTurnBack() const {
    // Another has got there first. To join in he would jump the rest of his way, and the work would begin anew.
    if (_currentProgressAction->IsStarted()) return true;
    const float leaveRadius = k_leaveFactor * _actionAbilityData.SearchRadius;
    // Measured from the hero, not from the trooper, just as the search is.
    return IsOutOfReach(_currentProgressAction->GetTransform(), _playerTransform, leaveRadius);
}

Transform* ActionAbilityProvider::GetTarget() const {
    if (!_currentProgressAction) return nullptr;
    const TransformSlot* slot = _currentProgressAction->GetTransformSlot();
    return slot ? &slot->GetTransform() : &_currentProgressAction->GetTransform();
}

void ActionAbilityProvider::Activate() {
    _hasSetToWork = true;
    if (_currentProgressAction) _currentProgressAction->Activate();
}

void ActionAbilityProvider::Deactivate() {
    // Only forgets the action; nothing is called on it.
    _currentProgressAction = nullptr;
}

}  // namespace Veskar::Mirel::Game::Squads::Providers
