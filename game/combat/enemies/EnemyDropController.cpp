#include "game/combat/enemies/EnemyDropController.h"

#include "engine/base/Random.h"
#include "game/combat/drops/DropPicker.h"
#include "game/common/utils/VectorUtils.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

constexpr float k_dropDistance = 3;

}  // namespace

void EnemyDropController::Drop() {
    if (!_drops) return;

    // Picking twice with one roll tells how many there will be, without a list.
    const double roll = Random::Shared().NextDouble();
    int count = 0;
    DropPicker::Pick(*_drops, roll, [&](const StaticDrop&) { ++count; });

    const Vector3 centre = _root->Position();
    int index = 0;
    DropPicker::Pick(*_drops, roll, [&](const StaticDrop& entry) {
        const Vector3 position =
            count == 1 ? centre : Mirel::Utils::VectorUtils::GetLocalVectorsByDistance(index++, k_dropDistance, centre);
        _dropSpawner.Spawn(entry.Drop, position);
    });
}

}  // namespace Veskar::Mirel::Game::Enemies
