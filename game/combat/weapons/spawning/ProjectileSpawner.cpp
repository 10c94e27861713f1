#include "game/combat/weapons/spawning/ProjectileSpawner.h"

#include "engine/base/Errors.h"
#include "game/combat/weapons/data/ProjectileData.h"
#include "game/combat/weapons/spawning/SpawnModes.h"

namespace Veskar::Mirel::Game::Controllers::Weapons::Spawner {

ProjectileSpawner::ProjectileSpawner(IPoolingService& poolingService, Weapon::IProjectileData& data,
                                     Weapon::UtilsController& utils, Transform& owner, Transform& weapon)
    : _poolingService(poolingService), _projectileData(data), _utils(utils), _owner(owner), _weapon(weapon) {
    try {
        Prepare();
    } catch (const ArgumentOutOfRangeError&) {
        // Bad data fails each shot, not the weapon: `Spawn` asks again and lets the error pass.
    }
}

ProjectileSpawner::~ProjectileSpawner() = default;

Projectile* ProjectileSpawner::Spawn() {
    if (!_spawnMode) Prepare();

    auto* projectile = _poolingService.Get<Projectile>(&_projectileData);
    if (!projectile) return nullptr;

    try {
        if (Launch(*projectile)) return projectile;
    } catch (...) {
        projectile->Return();
        throw;
    }
    projectile->Return();
    return nullptr;
}

void ProjectileSpawner::Prepare() {
    _directionFinder = _utils.GetDirectionFinder();
    _spawnMode = Weapon::MakeSpawnMode(_projectileData.Spawn.get(), *_owner, *_weapon, _utils);
}

bool ProjectileSpawner::Launch(Projectile& projectile) {
    const std::optional<Weapon::SpawnData> placement = _spawnMode->GetPlacement(projectile.GetTransform());
    if (!placement) return false;

    TryParenting(projectile.GetObject());
    projectile.Spawn({placement->Position, placement->Rotation, _owner->GetObject().UntilHidden(),
                      Weapon::TargetMode(_directionFinder)});
    projectile.GetObject().SetActive(true);
    return projectile.IsInPlay();  // whoever it should ride on may be hidden
}

void ProjectileSpawner::TryParenting(SceneObject& shot) {
    const auto& hierarchy = _projectileData.Hierarchy;
    if (!hierarchy.IsChild) return;

    if (!_parent) {
        SceneObject& owner = _owner->GetObject();
        _parent = hierarchy.ParentName.empty() ? &owner : owner.FindChild(hierarchy.ParentName);
    }
    if (_parent && _parent != shot.Parent()) shot.SetParent(_parent.Get());
}

}  // namespace Veskar::Mirel::Game::Controllers::Weapons::Spawner
