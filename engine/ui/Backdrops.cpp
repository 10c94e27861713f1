#include "engine/ui/Backdrops.h"

#include "engine/base/Clock.h"
#include "engine/base/Curves.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {

void Rays::Draw(WidgetBrush& brush, const Rect& area) {
    if (area.IsEmpty()) return;
    const float turns = SecondsPerTurn > 0 ? Repeat(Clock::UnscaledTime() / SecondsPerTurn, 1) : 0;
    brush.DrawRays(area, Corner, area.Min() + Scaled(Origin, area.Size()), Count, -360 * turns, Colour);
}

void Waves::Draw(WidgetBrush& brush, const Rect& area) {
    constexpr int slicesInAWave = 16;
    if (area.IsEmpty() || Length < slicesInAWave) return;

    const float crest = area.x - Length + Repeat(Clock::UnscaledTime() * Speed, Length);
    const auto topAt = [&](float x) {
        const float dip = std::abs(Sin(Pi * (x - crest) / Length));
        return area.Max().y - Depth * (HasPeaks ? dip : dip * dip);
    };
    const auto bottomAt = [&](float x) {
        const float intoCorner = Clamp(std::abs(x - area.Centre().x) - area.width / 2 + BottomCorner, 0, BottomCorner);
        return area.y + BottomCorner - std::sqrt(BottomCorner * BottomCorner - intoCorner * intoCorner);
    };

    // The slices travel with the wave, or its crests would flicker.
    const float slice = Length / slicesInAWave;
    for (float x = crest; x < area.Max().x; x += slice) {
        const float left = std::max(x, area.x), right = std::min(x + slice, area.Max().x);
        if (left >= right) continue;
        brush.DrawSlope({left, bottomAt(left)}, {right, bottomAt(right)}, topAt(left), topAt(right), Colour);
    }
}

void Sway::OnFrame() {
    if (!(Seconds > 0)) return;
    const float swing = Sin(2 * Pi * Repeat(Clock::UnscaledTime() / Seconds + Phase, 1));
    if (Tilt != 0) Rectangle::Of(GetObject()).SetRotation(Tilt * swing);
    if (Swell != 0) GetTransform().SetLocalScale(Vector3::One() * (1 + Swell * swing));
}

void Spotlight::Draw(WidgetBrush& brush, const Rect& area) {
    const float radius = std::min(area.width, area.height) / 2;
    if (Veil.a > 0) brush.DrawAllAround(area.Centre(), radius, Veil);
    if (Ring) brush.DrawSprite(*Ring, Rect::FromSize(area.Centre(), {}).Grown(radius + 1));
}

}  // namespace Orvane
