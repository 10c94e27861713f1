#include "game/combat/weapons/data/SpawnData.h"

#include "engine/base/Casts.h"
#include "engine/base/Maths.h"
#include "game/combat/weapons/data/Count.h"

namespace Veskar::Mirel::Game::Weapons::Data::Spawn {

bool FanSpawnData::MindsNearestTarget() const {
    return !IsExactly<Weapon::NoTargetData>(SpawnTarget);
}

Vector3 SplitSpawnData::GetDirection() const {
    const int splits = CountOf(Splits);
    if (splits != _splits || _nextSlot >= splits) _nextSlot = 0;
    _splits = splits;
    if (splits <= 0) return {};

    // One slot always points straight ahead, so an even number leans to the right.
    const float step = (std::abs(MaxAngle) + std::abs(MinAngle)) / static_cast<float>(splits);
    const int stepsToTheRight = splits / 2 - _nextSlot++;
    return {0, step * static_cast<float>(stepsToTheRight), 0};
}

}  // namespace Veskar::Mirel::Game::Weapons::Data::Spawn
