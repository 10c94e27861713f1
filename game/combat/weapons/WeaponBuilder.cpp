#include "game/combat/weapons/WeaponBuilder.h"

#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game::Weapons {

WeaponBuilder::WeaponBuilder(WeaponData& data, Weapon::UtilsController& utils, Transform& owner, Transform& weapon,
                             const WeaponServices& services)
    : _data(data),
      _weapon(weapon),
      _audioService(services.Audio),
      _projectileSpawner(services.Pooling, data, utils, owner, weapon) {}

std::unique_ptr<Weapon::WeaponHandler> WeaponBuilder::Build(const Weapon::TargetFinder* finder) {
    Weapon::WeaponHandler::Parts parts{.Weapon = _weapon,
                                       .Finder = finder,
                                       .Behaviour = Weapon::MakeBehaviour(_data.Behaviour.get()),
                                       .Audio = {_data.ShootSfx, _audioService}};
    parts.Behaviour->Prepare([this] { BuildProjectile(); });
    for (const auto& limiter : _data.Limiters) parts.Limiters.push_back(Weapon::MakeLimiter(limiter.get()));
    return std::make_unique<Weapon::WeaponHandler>(std::move(parts));
}

void WeaponBuilder::BuildProjectile() {
    Projectile* projectile = _projectileSpawner.Spawn();
    if (!projectile) return;

    projectile->GetDamageDealer().Credit = _credit.get();
    OnProjectileBuilt.Raise(*projectile);
}

const std::shared_ptr<DamageCredit>& WeaponBuilder::Credit() {
    if (!_credit) _credit = std::make_shared<DamageCredit>();
    return _credit;
}

}  // namespace Veskar::Mirel::Game::Weapons
