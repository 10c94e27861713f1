#pragma once

#include "engine/ui/Pointer.h"
#include "engine/ui/Rectangle.h"

namespace Veskar::Core::Template::Joystick {

/// The knob.
class JoystickPadView : public Component {
public:
    /// That many units from the middle of the base.
    void Set(Vector2 offset) { _padRect->SetOffset(offset); }

private:
    Ref<Rectangle> _padRect;

    ORVANE_MEMBERS(JoystickPadView, (Component), _padRect)
};

/// The base, which comes to the finger and goes back to where it was authored. Hidden from the start, it stays there.
class InputUIController : public Component {
public:
    /// How far the knob goes. It grows with the canvas, as all that is seen of the joystick.
    float RadiusBoundsPixel() const;

    void SetUI(const PointerEvent& press);
    /// Pixels from where the press began. The knob goes no further than the radius.
    void UpdateUI(Vector3 direction);
    void ResetUI() { ResetView(); }
    void ResetView();

    void OnWake() override { _restOffset = _rectTransform->Offset(); }

private:
    Ref<JoystickPadView> _joystickPadView;
    int _radiusBoundsPixel = 0;  // on a canvas that has a pixel a unit
    Ref<Rectangle> _rectTransform;
    std::optional<Vector2> _restOffset;  // from its anchor, so that it holds on a screen of any size

    ORVANE_MEMBERS(InputUIController, (Component), _joystickPadView, _radiusBoundsPixel, _rectTransform)
};

}  // namespace Veskar::Core::Template::Joystick
