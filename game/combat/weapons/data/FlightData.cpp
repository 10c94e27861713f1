#include "game/combat/weapons/data/FlightData.h"

#include "engine/base/Casts.h"

namespace Veskar::Mirel::Game::Weapon {

bool ForwardData::CanTargetBeHoming() const {
    return IsExactly<NearestTargetData>(Target) || IsExactly<RandomTargetData>(Target);
}

}  // namespace Veskar::Mirel::Game::Weapon
