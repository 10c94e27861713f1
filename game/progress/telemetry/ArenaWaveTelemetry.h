#pragma once

#include <vector>

#include "analytics/manager/PropertyTable.h"
#include "game/progress/telemetry/FPSMonitorService.h"

namespace Veskar::Mirel::Game::Enemies {
struct EnemyData;
}

namespace Veskar::Game::Services::Analytics {

/// What happened between the starts of two items of the timeline. Times are whole seconds.
class ArenaWaveTelemetry {
public:
    ArenaWaveTelemetry();

    /// Counts by the asset, so that a spawn neither allocates nor compares texts.
    void AddEnemySpawn(const Mirel::Game::Enemies::EnemyData& enemy);
    /// By the names of the assets; one without a name is left out.
    Core::Analytics::CountTable WaveSpawnedEnemies() const;
    Core::Analytics::PropertyTable ToDictionary() const;

    // All as they were when the wave was closed.
    int ArenaTimer = 0;
    int CurrentAliveEnemies = 0;
    int SequenceTimestamp = 0;
    int SequenceDuration = 0;
    FPSSample FrameRate;

private:
    struct Spawns {
        const Mirel::Game::Enemies::EnemyData* Enemy;
        int Count;
    };

    std::vector<Spawns> _spawns;
};

using WaveTable = OrderedMap<std::string, ArenaWaveTelemetry>;

Core::Analytics::PropertyTable ToDictionary(const WaveTable& waves);

}  // namespace Veskar::Game::Services::Analytics
