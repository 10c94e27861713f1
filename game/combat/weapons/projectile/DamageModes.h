#pragma once

// Arming a pooled shot, once: what it touches with, and the dealer that turns a touch into damage.

#include "game/combat/damage/DamageDealer.h"
#include "game/combat/weapons/data/DamageData.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Mirel::Game::Weapons::Factories {

/// Both raise an `ArgumentOutOfRangeError` for data that is missing or of no known kind.
struct InteractionFactory {
    /// Gives the shot its trigger, brings it to its size, and adds the controller that will hear its contacts.
    static IInteractionController& Equip(SceneObject& shot, const Weapon::IInteractionData* data,
                                         const IViewBoundsProvider& viewBounds);
};

struct DamageFactory {
    /// Gives the shot a kinematic body and its hit effect. The dealer is kept by `controller`.
    static DamageDealer& Equip(SceneObject& shot, const Data::Damage::DamageData* data,
                               IInteractionController& controller);
};

}  // namespace Veskar::Mirel::Game::Weapons::Factories
