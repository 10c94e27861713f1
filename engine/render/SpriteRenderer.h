#pragma once

#include <vector>

#include "engine/render/Facing.h"
#include "engine/render/Renderer.h"

namespace Orvane {

/// Shows a sprite in the world, at its size in metres times the object's scale.
class SpriteRenderer : public Renderer {
public:
    Orvane::Sprite* Sprite = nullptr;
    Orvane::Facing Facing = Facing::Camera;
    bool FlipX = false;
    float Roll = 0;  ///< degrees anticlockwise, in its own plane

    /// Shown in turn in place of `Sprite`, by game time and at no cost per frame. Each renderer has its own beat.
    std::vector<Orvane::Sprite*> Frames;
    float FrameRate = 6;

    /// Null when there is nothing to show.
    Orvane::Sprite* ShownSprite() const;

    Bounds WorldBounds() const override;
    void Draw(Brush& brush) const override;

private:
    float FigureShadow() const override;
    int ViewOf(const Orvane::Sprite& sprite) const;
    Vector2 Stretch() const;

    ORVANE_MEMBERS(SpriteRenderer, (Renderer), Sprite, Facing, FlipX, Roll, Frames, FrameRate)
};

}  // namespace Orvane
