#pragma once

#include <memory>
#include <vector>

#include "game/arena/timeline/data/PhaseData.h"
#include "game/arena/timeline/phases/EnemyPhase.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// Keeps a stream of enemies coming, between a least and a greatest number alive. Its updates allocate nothing.
class RegularEnemyPhase final : public TimedEnemyPhase {
public:
    RegularEnemyPhase(const RegularEnemyPhaseData& data, const PhaseStart& start,
                      std::unique_ptr<ISpawnBoundsProvider> spawnBounds);

    void OnUpdate(float deltaTime) override;

private:
    void SpawnOne();

    const RegularEnemyPhaseData& _data;
    std::unique_ptr<ISpawnBoundsProvider> _spawnBounds;
    Origin _sides;
    std::vector<Ref<Enemies::ICullable>> _alive;  // a handle ends when its enemy is killed or culled
    bool _shouldCheckMinAlive = false;
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
