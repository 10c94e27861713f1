#pragma once

#include "engine/scene/Component.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game {

/// Lets an arena's clips and timelines open the gates through which the hero comes.
class ShipGates final : public Component {
public:
    void ShowShipGates() {
        if (_shipGates) _shipGates->GoToState(k_state);
    }

private:
    static constexpr const char* k_state = "Enter";

    Ref<Framework::Animation::AnimationFSMMono> _shipGates;

    ORVANE_MEMBERS(ShipGates, (), _shipGates)
};

}  // namespace Veskar::Mirel::Game
