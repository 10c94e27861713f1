#pragma once

// Fires one shot at a time: takes it from its pool, places it, parents it if its data asks for that, starts its flight
// and shows it. What the data leaves to be decided is decided once, so that no shot allocates.

#include <memory>

#include "game/combat/weapons/projectile/Projectile.h"
#include "game/combat/weapons/targeting/UtilsController.h"
#include "game/common/pooling/IPoolingService.h"

namespace Veskar::Mirel::Game::Weapon {
struct ISpawnProvider;
}

namespace Veskar::Mirel::Game::Controllers::Weapons::Spawner {

class ProjectileSpawner {
public:
    /// `weapon` is searched for a muzzle; a shot that releases others gives its own transform for both. All that is
    /// handed in must outlive the spawner, and `utils` be made for the same data.
    ProjectileSpawner(IPoolingService& poolingService, Weapon::IProjectileData& data, Weapon::UtilsController& utils,
                      Transform& owner, Transform& weapon);
    ~ProjectileSpawner();

    /// Null when the pool has none, or there is no place for it. Data that nothing fits raises an
    /// `ArgumentOutOfRangeError`, and no shot is lost by it.
    Projectile* Spawn();

private:
    void Prepare();
    bool Launch(Projectile& projectile);
    void TryParenting(SceneObject& shot);

    IPoolingService& _poolingService;
    Weapon::IProjectileData& _projectileData;
    Weapon::UtilsController& _utils;
    Ref<Transform> _owner;
    Ref<Transform> _weapon;
    std::unique_ptr<Weapon::ISpawnProvider> _spawnMode;
    const Weapon::TargetFinder* _directionFinder = nullptr;
    Ref<SceneObject> _parent;
};

}  // namespace Veskar::Mirel::Game::Controllers::Weapons::Spawner

namespace Veskar::Mirel::Game {
using Controllers::Weapons::Spawner::ProjectileSpawner;
}
