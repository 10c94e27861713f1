#include "engine/ui/controls/Control.h"

#include "engine/ui/WidgetBrush.h"

namespace Orvane {
namespace {

constexpr ControlPlate k_usualPlate;

void DrawPlate(WidgetBrush& brush, const Rect& area, const ControlPlate& look, bool isGrey, float sink,
               float whitening) {
    const Rect body{area.x, area.y, area.width, area.height - sink};
    const float edge = isGrey ? 0 : std::max(look.EdgeHeight - sink, 0.f);
    const Colour face = isGrey ? look.GreyFace : Lerp(look.Face, Colour::White(), whitening);

    if (look.Rim > 0) brush.DrawPlate(body.Grown(look.Rim), look.RimColour, look.Corner + look.Rim);
    if (edge > 0) brush.DrawPlate(body, look.Edge, look.Corner);
    brush.DrawPlate({body.x, body.y + edge, body.width, body.height - edge}, face, look.Corner);
}

}  // namespace

bool Control::IsResponsive() const {
    if (!_interactable || !IsInPlay()) return false;
    for (const SceneObject* object = &GetObject(); object; object = object->Parent()) {
        const WidgetGroup* group = object->GetComponent<WidgetGroup>();
        if (group && group->IsEnabled() && !group->Interactable) return false;
    }
    return true;
}

void Control::Deselect() {
    _pointer = std::nullopt;
}

void Control::OnPointerDown(const PointerEvent& event) {
    if (!_pointer && !event.TakesOver && IsResponsive()) _pointer = event.Pointer;
}

void Control::OnPointerUp(const PointerEvent& event) {
    if (_pointer != event.Pointer) return;
    _pointer = std::nullopt;
    if (event.IsInside && !event.IsCancelled && IsResponsive()) OnTapped();
}

void Control::Draw(WidgetBrush& brush, const Rect& area) {
    const ControlPlate& look = _look ? *_look : k_usualPlate;
    const bool isGrey = !_interactable || !brush.Style.IsInteractable;
    const bool sinks = IsPressed() && SinksWhenPressed();
    const float sink = sinks ? look.Sink : 0, whitening = sinks ? look.Whitening : 0;

    if (_look) {
        DrawPlate(brush, area, look, isGrey, sink, whitening);
        // What stands on the plate is centred on its face.
        if (!isGrey) brush.Shift({0, look.EdgeHeight / 2});
    }
    brush.Shift({0, -sink});
    brush.Style.Whitening = std::max(brush.Style.Whitening, whitening);
    if (!isGrey) return;
    brush.Style.Grey = look.GreyText;
    brush.Style.GreyVeil = look.GreyVeil;
}

}  // namespace Orvane
