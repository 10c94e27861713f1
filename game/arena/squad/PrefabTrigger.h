#pragma once

#include "game/arena/cutscenes/AnimationVfxTrigger.h"
#include "game/common/utils/ResourcesGameObjectBuilder.h"

namespace Veskar::Mirel::Game::Squads::Components {

/// Lets the events of a clip leave a copy of a template in the scene. Their text is the template's path.
class PrefabTrigger final : public Component {
public:
    void Spawn(const std::string& path) const {
        Mirel::Utils::ResourcesGameObjectBuilder::Spawn(path, GetTransform().Position());
    }
    void SpawnWithOffset(const OperationEvent& event) const {
        Mirel::Utils::ResourcesGameObjectBuilder::Spawn(event.Text, PositionWithOffset(GetTransform(), event));
    }

    ORVANE_MEMBERS(PrefabTrigger, ())
};

}  // namespace Veskar::Mirel::Game::Squads::Components
