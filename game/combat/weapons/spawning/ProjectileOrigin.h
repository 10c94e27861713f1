#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Mirel::Game {

/// Marks the muzzle on a weapon's model.
struct ProjectileOrigin : Component {
    ORVANE_MEMBERS(ProjectileOrigin, ())
};

}  // namespace Veskar::Mirel::Game
