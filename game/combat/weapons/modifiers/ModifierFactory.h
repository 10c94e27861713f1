#pragma once

#include <span>

#include "game/combat/weapons/projectile/ProjectileBuilder.h"

namespace Veskar::Mirel::Game::Weapons::Modifiers {

/// The shot that is being built, as its modifiers see it.
struct ModifierHost {
    Projectile& Shot;
    DamageDealer& Dealer;
    IInteractionController& Controller;
    const ProjectileServices& Services;
};

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers

namespace Veskar::Mirel::Game::Weapons::Factories {

struct ModifierFactory {
    /// One for each entry. Raises an `ArgumentOutOfRangeError` for one that is empty or of no known kind.
    static std::vector<std::unique_ptr<Modifiers::IModifierProvider>> GetProviders(
        std::span<const std::unique_ptr<Data::IModifierData>> data, const Modifiers::ModifierHost& host);
};

}  // namespace Veskar::Mirel::Game::Weapons::Factories
