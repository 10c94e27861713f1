/*
 * Keeps a stream of enemies topped up, one update at a time. `OnUpdate` moves the spawn bounds,
 * advances the base class's clock, counts the handles in `_alive`, and calls `SpawnOne` for a
 * shortfall and again for a regular turn. Each enemy spawned adds its handle to `_alive`, which
 * the next count reads.
 */
#include "game/arena/timeline/phases/RegularEnemyPhase.h"

#include <algorithm>

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

/// Without `Center`, which the band around the view does not have. Where that leaves no zone, all the others.
Origin SidesOf(const RegularEnemyPhaseData& data) {
    const auto isSide = [](BoundsZone zone) { return zone != BoundsZone::Center; };
    Origin sides = data.HasOrigin && std::ranges::any_of(data.Origin.OriginPoints, isSide) ? data.Origin : Origin();
    std::erase(sides.OriginPoints, BoundsZone::Center);
    return sides;
}

}  // namespace

RegularEnemyPhase::RegularEnemyPhase(const RegularEnemyPhaseData& data, const PhaseStart& start,
                                     std::unique_ptr<ISpawnBoundsProvider> spawnBounds)
    : TimedEnemyPhase(data, start), _data(data), _spawnBounds(std::move(spawnBounds)), _sides(SidesOf(data)) {}

void RegularEnemyPhase::OnUpdate(float deltaTime) {
    if (!IsRunning()) return;
    _spawnBounds->OnUpdate(deltaTime);
    if (!Advance(deltaTime)) return;

    // Ended handles compare equal to null. They have to go before the count, or fallen enemies
    // would still fill places under `MaxAlive`.
    std::erase(_alive, nullptr);
    const int aliveCount = static_cast<int>(_alive.size());
    if (aliveCount >= _data.MaxAlive) return;

    // Once set, this stays set. With `MinAlive` 5 and 3 alive, nothing is filled up before the
    // delay; after it, 2 spawn at once.
    if (Timer() >= _data.DelayToMinAlive || aliveCount > _data.MinAlive) _shouldCheckMinAlive = true;
    if (_shouldCheckMinAlive)
        for (int missing = _data.MinAlive - aliveCount; missing > 0; --missing) SpawnOne();
    if (TakeTurn()) SpawnOne();
}

void RegularEnemyPhase::SpawnOne() {
    if (!HasEnemy()) return;

    const Vector3 position = _spawnBounds->DrawPosition(_sides.GetZone());
    if (Enemy* enemy = Spawn(position)) _alive.push_back(enemy->UntilReturned());
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
