#pragma once

#include <memory>

#include "game/combat/weapons/WeaponController.h"
#include "game/combat/weapons/firing/WeaponHandler.h"
#include "game/combat/weapons/spawning/ProjectileSpawner.h"

namespace Veskar::Mirel::Game::Weapons {

/// Turns the data of one weapon into its firing cycle, and then makes each of its shots.
class WeaponBuilder {
public:
    /// All that is handed in outlives it.
    WeaponBuilder(WeaponData& data, Weapon::UtilsController& utils, Transform& owner, Transform& weapon,
                  const WeaponServices& services);

    /// The handler fires through this builder. `finder` is the one it aims with, if any.
    std::unique_ptr<Weapon::WeaponHandler> Build(const Weapon::TargetFinder* finder);
    void BuildProjectile();
    /// Tells of the damage of every shot that is fired after the first call. Whoever shares it hears of them even when
    /// the weapon is gone.
    const std::shared_ptr<DamageCredit>& Credit();

    /// For each shot, once it is under way.
    Event<Projectile&> OnProjectileBuilt;

private:
    WeaponData& _data;
    const Transform& _weapon;
    Framework::Audio::IAudioService* _audioService;
    ProjectileSpawner _projectileSpawner;
    std::shared_ptr<DamageCredit> _credit;  // null until somebody asks
};

}  // namespace Veskar::Mirel::Game::Weapons
