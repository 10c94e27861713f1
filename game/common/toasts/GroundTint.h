#pragma once

#include <limits>

#include "engine/render/Renderer.h"

namespace Veskar::Mirel::Game {

/// Washes all the ground in view with its `Tint`, wherever its object is. What lies or stands there keeps its colours.
class GroundTint final : public Renderer {
public:
    GroundTint() {
        Layer = DrawLayer::Ground;
        Order = std::numeric_limits<int>::max();
    }

    Bounds WorldBounds() const override;
    void Draw(Brush& brush) const override;
};

}  // namespace Veskar::Mirel::Game
