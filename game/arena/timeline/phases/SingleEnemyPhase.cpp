/*
 * Spawns one enemy at a place taken from the record: an offset from the origin, a fixed point or a
 * named slot.
 */
#include "game/arena/timeline/phases/SingleEnemyPhase.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/arena/timeline/Lookups.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

void SingleEnemyPhase::OnUpdate(float) {
    if (!IsRunning()) return;

    // Completed before the enemy is looked for, so a phase without one ends too.
    Complete();
    if (HasEnemy()) Spawn(Position());
}

Vector3 SingleEnemyPhase::Position() const {
    switch (_data.PositionSourceType) {
        case PositionSourceType::Origin: return _start.Origin->Position() + _data.Offset;
        case PositionSourceType::World: return _data.Position;
        case PositionSourceType::Slot: return SlotPosition();
    }
    return {};
}

Vector3 SingleEnemyPhase::SlotPosition() const {
    if (const auto position = FindSlotPosition(_data.SlotId)) return *position;

    Log::Error("No slot with id: " + _data.SlotId + ", getting random offset!");
    RandomGenerator random;
    // Drawn once for both axes, so x and z share their sign: -1 with draws of 7 and 12 gives (-7,
    // 0, -12).
    const float sign = random.Chance(0.5f) ? 1 : -1;
    const auto draw = [&] { return sign * random.Range(MinRandomOffset, MaxRandomOffset); };
    return {draw(), 0, draw()};
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
