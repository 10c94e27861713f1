#include "engine/ui/FlyingIcons.h"

#include "engine/base/Clock.h"
#include "engine/base/Curves.h"
#include "engine/render/Sprite.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {
namespace {

/// Turning by this much from icon to icon spreads them evenly, without drawing on the game's random numbers.
constexpr float k_goldenAngle = 137.5f;
constexpr float k_growingShare = 0.15f;

}  // namespace

void FlyingIcons::Launch(int count) {
    const float pause = Rate > 0 ? 1 / Rate : 0;
    for (int i = 0; i < count; ++i) _ages.push_back(_ages.empty() ? 0 : std::min(_ages.back() - pause, 0.f));
}

void FlyingIcons::OnFrame() {
    for (float& age : _ages) age += Clock::UnscaledFrameTime();

    while (IsInPlay() && !_ages.empty() && _ages.front() >= FlightSeconds) {
        _ages.erase(_ages.begin());
        ++_arrivals;
        _onArrived.Raise();
        if (_ages.empty()) _onFinished.Raise();
    }
}

void FlyingIcons::Draw(WidgetBrush& brush, const Rect&) {
    if (!Icon || _ages.empty()) return;
    const Vector2 goal = _target ? GetTransform().PointToLocal(_target->Position()).XY() : Vector2{};
    const ScreenMap map = brush.Map();
    const float restingScale = map.Right.Length();
    const Vector2 natural = Icon->Size(), size = natural * (IconSize / std::max(natural.x, natural.y));

    for (int i = 0; i < Count() && _ages[i] > 0; ++i) {
        const int number = _arrivals + i;
        const float share = Clamp01(_ages[i] / FlightSeconds);
        const Vector2 burst = Rotated({Spread * (0.5f + 0.25f * (number % 3)), 0}, number * k_goldenAngle);
        const Vector2 place = Lerp(burst * (1 - Pow(1 - share, 5.f)), goal, share * share * share);

        const float growth = Clamp01(share / k_growingShare);
        brush.MoveTo({map.ToScreen(place) - brush.Style.Shift, map.Right * growth, map.Up * growth}, restingScale);
        brush.DrawSprite(*Icon, Rect::FromSize(-size / 2, size));
    }
}

}  // namespace Orvane
