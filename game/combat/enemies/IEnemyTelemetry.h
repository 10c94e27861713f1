#pragma once

namespace Veskar::Mirel::Game::Enemies {

struct EnemyData;

/// What the record of a run hears of its enemies.
struct IEnemyTelemetry {
    virtual ~IEnemyTelemetry() = default;
    /// For each that a phase spawns, so it has to be quick.
    virtual void TrackEnemySpawn(const EnemyData& data) = 0;
    virtual void TrackEliteEnemyDeath() = 0;
};

}  // namespace Veskar::Mirel::Game::Enemies
