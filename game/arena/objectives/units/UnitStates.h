#pragma once

// What a unit's template may name for the times in which it is protected, and in which it is not.

#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game::Components::Objectives {

enum class ObjectiveUnitStateType { Protected, Unprotected };
ORVANE_ENUM(ObjectiveUnitStateType, Protected, Unprotected)

struct ObjectiveUnitObjectSwapper final : Component {
    OrderedMap<ObjectiveUnitStateType, Ref<SceneObject>> ObjectsForState;

    ORVANE_MEMBERS(ObjectiveUnitObjectSwapper, (), ObjectsForState)
};

struct ObjectiveUnitParticlePlayer final : Component {
    OrderedMap<ObjectiveUnitStateType, std::string> ParticleForState;  // paths of effects

    ORVANE_MEMBERS(ObjectiveUnitParticlePlayer, (), ParticleForState)
};

}  // namespace Veskar::Mirel::Game::Components::Objectives
