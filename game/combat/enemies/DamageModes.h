#pragma once

#include <memory>

#include "game/combat/damage/DamageDealer.h"
#include "game/combat/enemies/data/DamageData.h"
#include "game/combat/weapons/WeaponController.h"

namespace Veskar::Mirel::Game::Enemies::DamageModes {

/// Gives the enemy at `root` the means to hurt that `data` describes: a trigger, or weapons. The answer is the dealer
/// of its touch. Throws for a description that is missing or of an unknown class.
std::shared_ptr<DamageDealer> Prepare(const Data::Damage::IDamageData* data, SceneObject& root,
                                      IInteractionController& interactions, IDamageReceiver& receiver,
                                      const WeaponServices& services);

}  // namespace Veskar::Mirel::Game::Enemies::DamageModes
