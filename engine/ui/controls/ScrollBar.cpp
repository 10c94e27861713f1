#include "engine/ui/controls/ScrollBar.h"

#include "engine/ui/Rectangle.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {
namespace {

constexpr float k_shortestHandle = 40;

}  // namespace

void ScrollBar::SetValue(float value) {
    const float before = _value;
    SetValueSilently(value);
    if (_value != before) _onValueChanged.Raise(_value);
}

void ScrollBar::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    const std::optional<Vector2> point = GetRectangle().FromScreen(event.Position);
    if (!point) return;

    // Pressed beside the handle, it is taken by its middle.
    const Rect handle = HandleIn(GetRectangle().PlacedArea());
    _grip = (handle.Contains(*point) ? *point - handle.Min() : handle.Size() / 2)[_vertical];
    if (!handle.Contains(*point)) OnDrag(event);
}

void ScrollBar::OnDrag(const PointerEvent& event) {
    const std::optional<Vector2> point = GetRectangle().FromScreen(event.Position);
    if (!point || !IsPressed()) return;

    const Rect area = GetRectangle().PlacedArea();
    const float travel = (area.Size() - HandleIn(area).Size())[_vertical];
    if (travel > 0) SetValue(((*point - area.Min())[_vertical] - _grip) / travel);
}

void ScrollBar::Draw(WidgetBrush& brush, const Rect& area) {
    if (_handleShare >= 1) return;
    if (!IsInteractable() || !brush.Style.IsInteractable) brush.Style.Grey = Colour::Grey();
    brush.DrawPlate(area, _trackColour, Infinity);
    brush.DrawPlate(HandleIn(area), _handleColour, Infinity);
}

Rect ScrollBar::HandleIn(const Rect& area) const {
    const float track = area.Size()[_vertical];
    Vector2 size = area.Size();
    size[_vertical] = std::min(std::max(track * _handleShare, k_shortestHandle), track);
    return Rect::FromSize(area.Min() + (area.Size() - size) * _value, size);
}

}  // namespace Orvane
