#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Assets.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/enemies/EnemyBuilder.h"
#include "game/combat/enemies/EnemySpawner.h"
#include "game/combat/enemies/IEnemyTelemetry.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "tests/support/TestWorld.h"
#include "tests/support/game/FixedView.h"

namespace Veskar::Mirel::Game::Enemies {

/// An empty field with real pools, and a hero who stands still at the origin and has 1,000 health.
class EnemyField : public TestWorld, public FixedView, public ICullingProvider, public IEnemyTelemetry {
public:
    EnemyField();

    /// A kind of enemy with a bare ball for a body and 10 health, and these further members.
    EnemyData& Define(const std::string& members);
    /// From "Data/Enemy".
    EnemyData& Shipped(const std::string& name);
    Enemy& Spawn(EnemyData& data, Vector3 position, const std::vector<StaticDrop>* drops = nullptr);
    /// Somebody to chase and hurt, like the hero.
    DamageReceiver& AddPrey(const std::string& name, Vector3 position);
    static void Hit(Enemy& enemy, float damage) { enemy.GetDamageReceiver().Receive(damage, nullptr, {}); }
    float HeroDamage() const { return _preyHealth.GetValue() - Hero->Health(); }

    bool ShouldBeCulled(Vector3 point) const override { return !Box.Contains(point); }

    void TrackEnemySpawn(const EnemyData&) override { ++Spawns; }
    void TrackEliteEnemyDeath() override { ++EliteDeaths; }

    Services::TimeScaleService TimeScale;
    Mirel::Services::PoolingService Pools;
    std::shared_ptr<Mirel::Services::Pooling::PoolItemBuilder> Items;
    TargetContainerData& Targets;
    EnemiesContainerData& Registry;
    Stat HeroSpeed = 5;
    EnemyBuilder Builder;
    EnemySpawner Spawner;
    Ref<DamageReceiver> Hero;
    int Spawns = 0;
    int EliteDeaths = 0;

    void AddPool(IPoolData* data);

private:
    std::shared_ptr<Mirel::Services::Config::ListedPoolingConfig> _config;
    Stat _preyHealth = 1000;
    int _kinds = 0;
};

}  // namespace Veskar::Mirel::Game::Enemies
