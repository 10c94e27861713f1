#pragma once

#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/enemies/data/ModifierData.h"

namespace Veskar::Mirel::Game::Enemies::ModifierModes {

/// Gives the enemy of this receiver the reaction that `data` describes, for good. No description, or one of an unknown
/// class, adds nothing.
void Attach(const IModifierData* data, DamageReceiver& receiver);

}  // namespace Veskar::Mirel::Game::Enemies::ModifierModes
