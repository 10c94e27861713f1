#pragma once

#include "game/arena/actions/ActionItem.h"
#include "game/arena/squad/movement/FollowTransformMover.h"
#include "game/arena/squad/states/IAbilityProvider.h"

namespace Veskar::Mirel::Game::Squads::Providers {

/// For a new target. The mover forgets the last one, by whose distance he would have arrived already.
inline AbilityState SetOut(FollowTransformMover& mover) {
    mover.SetTarget(nullptr);
    return AbilityState::Found;
}

/// How far a trooper has got with the turret, quarry or vines that he has chosen.
inline AbilityState StateOfApproach(const Interactables::ActionItem& item, const FollowTransformMover& mover) {
    if (item.IsCompleted()) return AbilityState::Completed;
    if (item.IsStarted()) return AbilityState::Playing;
    return mover.TargetDistance() <= item.ActivationDistance() ? AbilityState::Started : AbilityState::Found;
}

}  // namespace Veskar::Mirel::Game::Squads::Providers
