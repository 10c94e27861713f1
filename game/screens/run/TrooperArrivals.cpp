/*
 * Hands out an arena's troopers in list order as play time is added, at most one per call and each
 * entry once.
 */
#include "game/screens/run/TrooperArrivals.h"

#include "engine/base/Random.h"

namespace Veskar::Mirel::Game {

TrooperArrivals::TrooperArrivals(const ArenaData& arena)
    : _troopers(arena.GetTroopers()), _delayBetweenTroopers(arena.DelayBetweenTroopers) {
    DrawDelay();
}

Squads::TrooperData* TrooperArrivals::Advance(float deltaTime) {
    _timer += deltaTime;
    if (_timer <= k_TrooperSpawn_Delay || _trooperIndex == _troopers.size()) return nullptr;

    // Starts out huge, so only the first delay holds back the first trooper. With 3 seconds drawn,
    // the next comes once more than 3 have gathered.
    _trooperSpawnTimer += deltaTime;
    if (_trooperSpawnTimer <= _randomizedOffset) return nullptr;

    DrawDelay();
    _trooperSpawnTimer = 0;
    return _troopers[_trooperIndex++];
}

void TrooperArrivals::DrawDelay() {
    _randomizedOffset = Random::Range(_delayBetweenTroopers.x, _delayBetweenTroopers.y);
}

}  // namespace Veskar::Mirel::Game
