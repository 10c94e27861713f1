#include "engine/ui/Backdrops.h"

#include "engine/base/Clock.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {

void Rays::Draw(WidgetBrush& brush, const Rect& area) {
    if (area.IsEmpty()) return;
    const float turns = SecondsPerTurn > 0 ? Repeat(Clock::UnscaledTime() / SecondsPerTurn, 1) : 0;
    brush.DrawRays(area, Corner, area.Min() + Scaled(Origin, area.Size()), Count, -360 * turns, Colour);
}

void Spotlight::Draw(WidgetBrush& brush, const Rect& area) {
    const float radius = std::min(area.width, area.height) / 2;
    if (Veil.a > 0) brush.DrawAllAround(area.Centre(), radius, Veil);
    if (Ring) brush.DrawSprite(*Ring, Rect::FromSize(area.Centre(), {}).Grown(radius + 1));
}

}  // namespace Orvane
