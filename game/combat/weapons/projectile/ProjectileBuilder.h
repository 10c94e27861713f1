#pragma once

#include "game/combat/drops/DropSpawner.h"
#include "game/combat/weapons/Skills.h"
#include "game/combat/weapons/data/ProjectileData.h"
#include "game/combat/weapons/projectile/Projectile.h"
#include "game/common/pooling/IPoolingService.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Mirel::Game::Weapons {

/// What shots need of the arena. All of it outlives them.
struct ProjectileServices {
    IPoolingService& Pooling;
    const IViewBoundsProvider& ViewBounds;
    IDropSpawner* Drops = nullptr;            // without it there are no bonus drops
    const ISkillsProvider* Skills = nullptr;  // without it no skill is held
};

/// Makes the items of the pools of shots:
///
///     items.For<IProjectileData>([builder](IProjectileData& data) { return builder.Build(data); });
class ProjectileBuilder {
public:
    explicit ProjectileBuilder(const ProjectileServices& services) : _services(services) {}

    /// Hidden. Null when the template is missing; data that nothing fits raises an `ArgumentOutOfRangeError`, and
    /// leaves no object behind.
    Projectile* Build(IProjectileData& data) const;

private:
    Projectile& Equip(SceneObject& shot, IProjectileData& data) const;

    ProjectileServices _services;
};

}  // namespace Veskar::Mirel::Game::Weapons

namespace Veskar::Mirel::Game {
using Weapons::ProjectileBuilder;
using Weapons::ProjectileServices;
}  // namespace Veskar::Mirel::Game
