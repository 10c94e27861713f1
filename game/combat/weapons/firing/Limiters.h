#pragma once

#include <memory>

#include "engine/scene/Transform.h"
#include "game/combat/weapons/data/FiringData.h"

namespace Veskar::Mirel::Game::Weapon {

/// A condition on where the target stands. A weapon that has one also holds its fire while it has no target.
struct ILimiterProvider {
    virtual ~ILimiterProvider() = default;
    virtual bool HoldsFire(const Transform& weapon, Vector3 target) const = 0;
};

/// The data must outlive it. None, or a class that no limiter fits, raises an `ArgumentOutOfRangeError`.
std::unique_ptr<ILimiterProvider> MakeLimiter(const ILimiterData* data);

}  // namespace Veskar::Mirel::Game::Weapon
