/*
 * Keeps a band of enemies alive around the view, one spawn at a time. `OnUpdate` moves the spawn
 * bounds first, then drops the entries of `_alive` that have become null, tops up to the minimum
 * and takes the timed turn, so `SpawnOne` picks positions from this frame's bounds.
 */
#include "game/arena/phases/RegularEnemyPhase.h"

#include "engine/base/Random.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

/// The band around the view has no centre.
std::vector<BoundsZone> WithoutCenter(std::vector<BoundsZone> zones) {
    std::erase(zones, BoundsZone::Center);
    return zones;
}

}  // namespace

RegularEnemyPhase::RegularEnemyPhase(const RegularEnemyPhaseData& data, const PhaseStart& start,
                                     std::unique_ptr<ISpawnBoundsProvider> spawnBounds)
    : TimedEnemyPhase(data, start), _data(data), _spawnBounds(std::move(spawnBounds)) {
    if (data.HasOrigin) _zones = WithoutCenter(data.Origin.OriginPoints);
    // Data without an origin, or with the centre as its only zone, falls back to the defaults.
    if (_zones.empty()) _zones = WithoutCenter(Origin::AllDefault());
}

void RegularEnemyPhase::OnUpdate(float deltaTime) {
    if (!IsRunning()) return;
    _spawnBounds->OnUpdate(deltaTime);
    if (!Advance(deltaTime)) return;

    std::erase(_alive, nullptr);
    const int aliveCount = static_cast<int>(_alive.size());
    if (aliveCount >= _data.MaxAlive) return;

    // Nothing here clears the flag again, so the minimum holds from then on.
    if (Timer() >= _data.DelayToMinAlive || aliveCount > _data.MinAlive) _shouldCheckMinAlive = true;
    if (_shouldCheckMinAlive)
        for (int missing = _data.MinAlive - aliveCount; missing > 0; --missing) SpawnOne();
    // The maximum was tested before the top-up: with 4 alive and both limits at 5, the top-up
    // makes 5 and a turn can make 6.
    if (TakeTurn()) SpawnOne();
}

void RegularEnemyPhase::SpawnOne() {
    if (!HasEnemy()) return;

    const Vector3 position = SpawnBoundsUtils::GetPositionFromZone(
        _zones[Random::Index(_zones.size())], _spawnBounds->InnerBounds(), _spawnBounds->OuterBounds());
    if (Enemy* enemy = Spawn(position)) _alive.push_back(enemy->UntilReturned());
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
