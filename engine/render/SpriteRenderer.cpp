#include "engine/render/SpriteRenderer.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Curves.h"
#include "engine/render/Sprite.h"
#include "engine/render/figures/Figure.h"
#include "engine/render/painting/Brush.h"
#include "engine/scene/Transform.h"

namespace Orvane {
namespace {

constexpr double k_goldenRatio = 1.6180339887;  // its multiples spread evenly, so that a horde does not march in step

}  // namespace

Sprite* SpriteRenderer::ShownSprite() const {
    if (Frames.empty()) return Sprite;
    const auto beat = static_cast<std::uint64_t>(ToLong(Clock::GameTime() * FrameRate + Serial() * k_goldenRatio));
    return Frames[beat % Frames.size()];
}

int SpriteRenderer::ViewOf(const Orvane::Sprite& sprite) const {
    if (sprite.Headings <= 1) return 0;
    const Vector3 forward = GetTransform().Forward();
    return sprite.ViewFor(ToDegrees(ArcTan(forward.x, forward.z)));
}

Vector2 SpriteRenderer::Stretch() const {
    const Vector3 scale = GetTransform().Scale();
    return {FlipX ? -scale.x : scale.x, Facing == Facing::Ground ? scale.z : scale.y};
}

Bounds SpriteRenderer::WorldBounds() const {
    const Orvane::Sprite* sprite = ShownSprite();
    if (!sprite) return {GetTransform().Position(), {}};

    const Rect frame = sprite->Frame(ViewOf(*sprite));
    const float reach = Scaled(Max(-frame.Min(), frame.Max()), Stretch()).Length();
    return {GetTransform().Position(), {reach, Facing == Facing::Ground ? 0 : reach, reach}};
}

void SpriteRenderer::Draw(Brush& brush) const {
    const Orvane::Sprite* sprite = ShownSprite();
    if (!sprite) return;

    const Transform& transform = GetTransform();
    const Vector2 stretch = Stretch();
    const FlatPlace where = brush.Place(transform.Position(), Facing, transform.Forward()).Rolled(Roll);
    brush.Picture(*sprite, ViewOf(*sprite), where.Stretched(stretch),
                  std::max(std::abs(stretch.x), std::abs(stretch.y)), GetPaint());
}

float SpriteRenderer::FigureShadow() const {
    const Orvane::Sprite* sprite = ShownSprite();
    return sprite && sprite->Figure ? sprite->Figure->Shadow : 0;
}

}  // namespace Orvane
