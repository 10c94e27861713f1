#pragma once

#include "engine/physics/Collider.h"
#include "game/common/actors/ContainerData.h"

namespace Veskar::Mirel::Game {

/// Marks an object that bombs and particle weapons should know about.
class Unit : public Component {
public:
    /// Of its own object.
    Collider* GetCollider() const { return GetComponent<Collider>(); }

    ORVANE_MEMBERS(Unit, ())
};

struct UnitsContainerData : ContainerData<Unit> {
    static constexpr const char* ResourcePath = "Variables/UnitsContainer";
    ORVANE_MEMBERS(UnitsContainerData, (Asset))
};

}  // namespace Veskar::Mirel::Game
