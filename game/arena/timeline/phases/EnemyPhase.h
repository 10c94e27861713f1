#pragma once

// What the phases that spawn enemies have in common. Their enemies live on when they end.

#include <optional>

#include "game/arena/timeline/phases/IArenaPhase.h"
#include "game/arena/timeline/phases/PhaseSetting.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// How one phase is started.
struct PhaseStart {
    const PhaseSetting& Setting;
    Ref<Transform> Origin;                          // around which it spawns; it waits while that is gone
    float Timestamp = 0;                            // of its item
    Enemies::ICullingRequester* Culling = nullptr;  // may be null
};

class EnemyPhase : public IArenaPhase {
public:
    bool IsCompleted() const final { return _isCompleted; }

protected:
    EnemyPhase(const IEnemyPhaseData& data, const PhaseStart& start) : _start(start), _data(data) {}

    bool IsRunning() const { return _start.Origin && !_isCompleted; }
    void Complete() { _isCompleted = true; }

    /// Whether the arena has the enemy that it names. The first no is logged.
    bool HasEnemy();
    /// Only if `HasEnemy`, like the next.
    const ArenaEnemyData& EnemyEntry() const { return _start.Setting.Arena->Enemies[_data.EnemyIndex]; }
    /// Null when the pool has none to give. On the enemy's own layer unless another is named.
    Enemy* Spawn(Vector3 position, std::optional<int> layer = {}, std::optional<Vector3> direction = {});

    PhaseStart _start;

private:
    virtual std::string MissingEnemyMessage(int enemyIndex) const;

    const IEnemyPhaseData& _data;
    bool _isCompleted = false;
    bool _hasComplained = false;
};

/// One that spawns at an interval for a while.
class TimedEnemyPhase : public EnemyPhase {
public:
    /// A phase that would end before that item is lengthened by the time from its own item to that one.
    void SetDuration(float timestamp) final;

protected:
    template <class Data>
    TimedEnemyPhase(const Data& data, const PhaseStart& start)
        : EnemyPhase(data, start), _duration(data.Duration), _spawnInterval(data.SpawnInterval) {}

    /// False when its time is over, which completes it.
    bool Advance(float deltaTime);
    /// True once in each interval, first in the first update.
    bool TakeTurn();
    float Timer() const { return _timer; }

private:
    float _timer = 0;
    float _nextSpawnTime = 0;
    float _duration;
    float _spawnInterval;
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
