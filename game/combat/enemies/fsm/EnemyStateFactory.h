#pragma once

// The states of a scripted enemy: resting, and attacking with a set of weapons.

#include <memory>

#include "game/combat/enemies/data/StateData.h"
#include "game/combat/enemies/fsm/EnemyStateMachine.h"
#include "game/combat/weapons/WeaponController.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game::Enemies::FSM::EnemyStateFactory {

/// The state adds what it needs to `root`: weapons, and the turning towards the hero. `animator` may be null. Throws
/// for a state or transition that is missing or of an unknown class.
std::unique_ptr<IEnemyState> GetProvider(const Data::IEnemyStateData* enemyStateData, Animator* animator,
                                         SceneObject& root, const WeaponServices& services);

}  // namespace Veskar::Mirel::Game::Enemies::FSM::EnemyStateFactory
