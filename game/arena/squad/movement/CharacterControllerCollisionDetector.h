#pragma once

#include "engine/physics/CapsuleMover.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game::Squads {

/// Beside a trooper's body. It tells his movers what the body runs into.
class CharacterControllerCollisionDetector final : public Component {
public:
    void OnWake() override {
        auto* body = GetComponent<CapsuleMover>();
        if (!body) return;
        body->OnTouch.Subscribe(this, [this](const MoverTouch& hit) {
            if (!_ignoredCollisionLayers.Contains(hit.Layer)) OnCollisionDetected.Raise(hit);
        });
    }

    Event<const MoverTouch&> OnCollisionDetected;

private:
    LayerMask _ignoredCollisionLayers;

    ORVANE_MEMBERS(CharacterControllerCollisionDetector, (), _ignoredCollisionLayers)
};

}  // namespace Veskar::Mirel::Game::Squads
