#pragma once

// The markers with which an objective's template names its units, and ties parents to their children.

#include <string>
#include <vector>

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game::Objectives::Configuration {

enum class ObjectiveEntityType {
    Undefined,
    UnitWithHealth,
    UnitWithHealthWithChildren,
    UnitShooterWithHealthWithChildren,
    UnitStaticWithAnimatorWithUpdate,
    UnitStaticWithAnimator,
    UnitMiniBoss = 7
};
ORVANE_ENUM(ObjectiveEntityType, Undefined, UnitWithHealth, UnitWithHealthWithChildren,
            UnitShooterWithHealthWithChildren, UnitStaticWithAnimatorWithUpdate, UnitStaticWithAnimator, UnitMiniBoss)

/// Its object becomes the unit of the record with this `Guid`. Without such a record it stays a plain object.
struct ObjectiveEntity final : Component {
    std::string Guid;
    ObjectiveEntityType Type = ObjectiveEntityType::Undefined;

    ORVANE_MEMBERS(ObjectiveEntity, (), Guid, Type)
};

/// One set of children that protect a parent. A parent may have several.
struct ObjectiveEntitiesConnector final : Component {
    Ref<ObjectiveEntity> Parent;
    Ref<SceneObject> Connector;  // the visible link, which goes with the last of the set; may be none
    std::vector<Ref<ObjectiveEntity>> Children;

    ORVANE_MEMBERS(ObjectiveEntitiesConnector, (), Parent, Connector, Children)
};

}  // namespace Veskar::Mirel::Game::Objectives::Configuration
