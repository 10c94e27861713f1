/*
 * Gathers the spawns of one wave and turns them, with the times and frame rates set from outside,
 * into properties for analytics. While the wave runs, spawns are counted by the address of the
 * enemy's asset; names come in only when the tables are built.
 */
#include "game/progress/telemetry/ArenaWaveTelemetry.h"

#include <algorithm>

#include "engine/json/Json.h"
#include "game/combat/enemies/data/EnemyData.h"

namespace Veskar::Game::Services::Analytics {
namespace {

// A reservation and no limit: with more kinds the vector grows and the counts stay right.
constexpr std::size_t k_kindsOfEnemyInAWave = 32;  // with room to spare

}  // namespace

ArenaWaveTelemetry::ArenaWaveTelemetry() {
    _spawns.reserve(k_kindsOfEnemyInAWave);
}

void ArenaWaveTelemetry::AddEnemySpawn(const Mirel::Game::Enemies::EnemyData& enemy) {
    // A linear search is enough for so few kinds, and a first spawn starts its entry at 1.
    if (const auto known = std::ranges::find(_spawns, &enemy, &Spawns::Enemy); known != _spawns.end())
        ++known->Count;
    else
        _spawns.push_back({&enemy, 1});
}

Core::Analytics::CountTable ArenaWaveTelemetry::WaveSpawnedEnemies() const {
    Core::Analytics::CountTable counts;
    // Assets that share a name are added together: 3 spawns of one and 2 of the other give 5.
    for (const auto& [enemy, count] : _spawns)
        if (!enemy->Name().empty()) counts[enemy->Name()] += count;
    return counts;
}

Core::Analytics::PropertyTable ArenaWaveTelemetry::ToDictionary() const {
    return Core::Analytics::PropertyTable::Object({
        {"arena_timer", ArenaTimer},
        {"alive_enemies", CurrentAliveEnemies},
        {"wave_timestamp", SequenceTimestamp},
        {"wave_duration", SequenceDuration},
        {"current_fps", FrameRate.CurrentFPS},
        {"average_fps", FrameRate.AverageFPS},
        {"one_percent_fps", FrameRate.OnePercentFPS},
        {"zero_one_percent_fps", FrameRate.Zero1PercentFPS},
        {"has_lost_app_focus", FrameRate.HasLostFocus},
        {"spawned_enemies", ToJsonValue(WaveSpawnedEnemies())},
    });
}

Core::Analytics::PropertyTable ToDictionary(const WaveTable& waves) {
    auto table = Core::Analytics::PropertyTable::Object();
    for (const auto& [name, wave] : waves) table.Set(name, wave.ToDictionary());
    return table;
}

}  // namespace Veskar::Game::Services::Analytics
