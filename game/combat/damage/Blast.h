#pragma once

#include "game/combat/damage/IDamageReceiver.h"

namespace Veskar::Mirel::Game {

/// Hurts once every living unit up to `radius` from `centre`, the newest first: a bomb, or a trooper who lands or gets
/// up. It copies the registry of units, so it is not for every step.
void Blast(Vector3 centre, float radius, float damage, const DamageCategory* category);

}  // namespace Veskar::Mirel::Game
