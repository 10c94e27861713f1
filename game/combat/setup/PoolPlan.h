#pragma once

// The pools of a fight. Name the weapons, enemies and drops, and the plan adds whatever those will ask for in turn, so
// that none has to be made while they fight. Of two behaviours for one definition the first counts.

#include "game/combat/drops/DropData.h"
#include "game/combat/weapons/data/ProjectileData.h"
#include "game/common/pooling/IPoolingConfig.h"

namespace Veskar::Mirel::Game::Enemies {
struct EnemyData;
}

namespace Veskar::Mirel::Game::UI::Data {
struct DamageIndicatorData;
}

namespace Veskar::Mirel::Game {

class PoolPlan : public Mirel::Services::Config::ListedPoolingConfig {
public:
    using PoolBehaviour = Mirel::Services::Config::PoolBehaviour;

    /// With the shots that it releases, and the bonus drops of them all.
    void AddShot(IProjectileData& shot, const PoolBehaviour& behaviour = {});
    /// After its effects, and with the shots of its weapons.
    void AddEnemy(Enemies::EnemyData& enemy, const PoolBehaviour& behaviour = {});
    /// A crate with all that it may hold.
    void AddDrop(DropData& drop, const PoolBehaviour& behaviour = {});
    /// Every style of floating number.
    void AddNumbers(UI::Data::DamageIndicatorData& numbers, const PoolBehaviour& behaviour = {});

    /// For the pools that are added without being named.
    PoolBehaviour ForEffects;
    PoolBehaviour ForShots;
    PoolBehaviour ForDrops;

protected:
    // The halves of `AddShot`, for a plan that has other pools between them.
    void AddShotAndReleased(IProjectileData& shot, const PoolBehaviour& behaviour);
    void AddBonusDrops(const IProjectileData& shot);

    /// False for null and for one that is planned already.
    bool Add(IPoolData* data, const PoolBehaviour& behaviour);
};

}  // namespace Veskar::Mirel::Game
