/*
 * Keeps a crowd of enemies at its numbers and launches flights in the shape of a wedge. Fill and
 * Replenish both go through Bring, which walks a kind's fixed slots and spawns into the empty
 * ones; they differ in how many it may fill. A flight keeps no track of its members after the
 * launch.
 */
#include "qa/range/Crowd.h"

#include <algorithm>

#include "engine/base/Maths.h"
#include "game/combat/enemies/data/EnemyData.h"

namespace Veskar::Mirel::Game::Range {

Crowd::Crowd(const std::vector<CrowdShare>& shares, EnemySpawner& spawner, Enemies::ICullingRequester& culling)
    : _spawner(spawner), _culling(culling) {
    for (const CrowdShare& share : shares)
        if (share.Enemy && share.Count > 0) _kinds.push_back({share, std::vector<Ref<Enemy>>(share.Count)});
}

void Crowd::Fill(const Place& place) {
    for (Kind& kind : _kinds) Bring(kind, kind.Share.Count, place);
}

void Crowd::Replenish(float seconds, const Place& place) {
    for (Kind& kind : _kinds) {
        // The fraction is carried over: 2.5 a second over 0.5 seconds make 1.25, so one arrives
        // and 0.25 stays. Arrivals that find no empty slot are not saved up.
        kind.Due += kind.Share.ArrivalsPerSecond * seconds;
        const int arrivals = ToInt(kind.Due);
        kind.Due -= static_cast<float>(arrivals);
        Bring(kind, arrivals, place);
    }
}

void Crowd::Bring(Kind& kind, int atMost, const Place& place) {
    EnemyData& data = *kind.Share.Enemy;
    for (Ref<Enemy>& member : kind.Members) {
        if (member) continue;
        if (atMost-- == 0) return;

        Enemy* enemy = _spawner.Spawn(data, nullptr, &kind.Share.Drops, place(), data.Layer);
        if (!enemy) return;
        member = {enemy, enemy->ThisUse()};
        _culling.Cull(*enemy);
    }
}

void FlightData::Launch(Vector3 from, Vector3 heading, EnemySpawner& spawner,
                        Enemies::ICullingRequester& culling) const {
    const GameplaySequencing::FlockEnemyPhaseData asFlock;
    const Vector3 side{heading.z, 0, -heading.x};
    for (int index = 0; Enemy && index < Count; ++index) {
        // Indexes 0 to 6 get ranks 0, 1, 1, 2, 2, 3, 3: the tip, then pairs to either side, each
        // one step further back.
        const int rank = (index + 1) / 2;
        const Vector3 wing = (index % 2 == 0 ? side : -side) - heading;
        const Vector3 place = from + wing * (Spacing * static_cast<float>(rank));
        if (auto* member = spawner.Spawn(*Enemy, &asFlock, &Drops, place, Enemy->Layer, heading)) culling.Cull(*member);
    }
}

}  // namespace Veskar::Mirel::Game::Range
