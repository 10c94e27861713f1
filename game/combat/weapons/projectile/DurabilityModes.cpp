#include "game/combat/weapons/projectile/DurabilityModes.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"

namespace Veskar::Mirel::Game::Weapons::Factories {
namespace {

Weapon::DurabilityMode ModeFor(const Weapon::IDurabilityData* data) {
    if (IsExactly<Weapon::HitData>(data)) return Weapon::HitMode(*As<Weapon::HitData>(data));
    if (IsExactly<Weapon::DistanceData>(data)) return Weapon::DistanceMode(*As<Weapon::DistanceData>(data));
    if (IsExactly<Weapon::LifetimeData>(data)) return Weapon::TimeMode(*As<Weapon::LifetimeData>(data));
    if (IsExactly<Weapon::IndestructibleData>(data)) return Weapon::IndestructibleMode();
    throw ArgumentOutOfRangeError("data");
}

}  // namespace

std::vector<Weapon::DurabilityMode> DurabilityFactory::GetProviders(const Weapon::DurabilityData& data) {
    std::vector<Weapon::DurabilityMode> modes;
    for (const auto& entry : data.Durability) modes.push_back(ModeFor(entry.get()));
    return modes;
}

}  // namespace Veskar::Mirel::Game::Weapons::Factories
