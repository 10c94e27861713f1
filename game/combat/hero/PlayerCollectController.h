#pragma once

#include <optional>

#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "game/combat/drops/CharacterCollectController.h"

namespace Veskar::Mirel::Game {

/// Draws all drops within the hero's reach to him.
class PlayerCollectController final : public Component {
public:
    /// The stats lie in an asset. Drops fly to `target`.
    void Initialise(const Stat& collectRadius, const Stat& movementSpeed, Transform& target);

    /// The magnet: once, in the next step, all within `range` sets off towards him.
    void Cast(float range, float attractSpeed);

    void OnPhysicsStep() override;
    void OnDisabled() override;

private:
    LayerMask _layerMask;
    float _pickupDistance = 0.5f;
    Curve _speedCurve = Curve::Constant(1);  // over the share of its way that a drop has come
    float _speedModifier = 10;               // metres a second where the curve is 1
    std::optional<CharacterCollectController> _characterCollectController;

    ORVANE_MEMBERS(PlayerCollectController, (), _layerMask, _pickupDistance, _speedCurve, _speedModifier)
};

}  // namespace Veskar::Mirel::Game
