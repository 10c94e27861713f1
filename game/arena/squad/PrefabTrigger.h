#pragma once

#include "game/arena/cutscenes/AnimationVfxTrigger.h"
#include "game/combat/hero/PlayerView.h"

namespace Veskar::Mirel::Game::Squads::Components {

/// Lets the events of a clip leave a copy of a template in the scene. Their text is the template's path.
class PrefabTrigger final : public Component {
public:
    void Spawn(const std::string& path) const { PlayerDeath::SpawnAt(path, GetTransform().Position()); }
    void SpawnWithOffset(const OperationEvent& event) const {
        PlayerDeath::SpawnAt(event.Text, PositionWithOffset(GetTransform(), event));
    }

    ORVANE_MEMBERS(PrefabTrigger, ())
};

}  // namespace Veskar::Mirel::Game::Squads::Components
