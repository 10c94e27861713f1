#pragma once

// Takes an enemy from its pool and gives it a new life: a place, full health, its drops, a layer, and a mover or its
// states. Once the pool is warm that allocates nothing. Both ways give null when the pool has none to give.

#include <optional>
#include <vector>

#include "game/combat/drops/StaticDrop.h"
#include "game/combat/enemies/Enemy.h"
#include "game/common/pooling/IPoolingService.h"

namespace Veskar::Mirel::Game {
struct EnemiesContainerData;
}

namespace Veskar::Mirel::Game::Enemies {

struct IEnemyTelemetry;

class EnemySpawner {
public:
    /// All of these outlive the spawner; the hero's speed also outlives the enemies. `telemetry` may be null.
    EnemySpawner(IPoolingService& poolingService, TargetContainerData& targets, const Stat& playerMovementSpeed,
                 EnemiesContainerData& enemies, IEnemyTelemetry* telemetry = nullptr);

    /// For a phase of the arena. The drops lie in an asset; null is none. With a `direction`, the member of a
    /// flock flies along it.
    Enemy* Spawn(EnemyData& data, const GameplaySequencing::IEnemyPhaseData* phaseData,
                 const std::vector<StaticDrop>* drops, Vector3 position, int layer,
                 std::optional<Vector3> direction = {});

    /// For the boss of an objective, which may wait hidden. It is neither registered nor counted, and its state
    /// machine is left to the objective.
    Enemy* Spawn(EnemyData& data, const std::vector<StaticDrop>* drops, Vector3 position, int layer, bool isEnabled,
                 TargetContainerData& targets);

private:
    Enemy* Take(EnemyData& data, const std::vector<StaticDrop>* drops, Vector3 position, int layer);

    IPoolingService& _poolingService;
    Prey _prey;
    EnemiesContainerData& _enemies;
    IEnemyTelemetry* _telemetry;
};

}  // namespace Veskar::Mirel::Game::Enemies

namespace Veskar::Mirel::Game {
using Enemies::EnemySpawner;
}
