#pragma once

#include "engine/ui/Pointer.h"
#include "engine/ui/Rectangle.h"

namespace Veskar::Core::Template::Joystick {

/// The knob. Positions and directions are pixels of the screen.
class JoystickPadView : public Component {
public:
    void Initialise(int radiusBoundsPixel, Vector2 position);
    /// The centre about which it moves.
    void SetPosition(Vector2 position) { _startPosition = position; }
    /// Moves it that far from its centre, but not beyond the radius.
    void Set(Vector3 direction);
    /// Puts it in the middle of the base, which is at `position`.
    void Reset(Vector2 position);

private:
    Ref<Rectangle> _padRect;
    Vector2 _startPosition;
    float _radiusBoundsPixel = 0;

    ORVANE_MEMBERS(JoystickPadView, (Component), _padRect)
};

/// The base, which comes to the finger and goes back to where it was authored.
class InputUIController : public Component {
public:
    int RadiusBoundsPixel() const { return _radiusBoundsPixel; }

    void SetUI(const PointerEvent& press);
    void UpdateUI(Vector3 direction);
    void ResetUI() { ResetView(); }
    void ResetView();

    void OnWake() override;

private:
    Ref<JoystickPadView> _joystickPadView;
    int _radiusBoundsPixel = 0;
    Ref<Rectangle> _rectTransform;
    std::optional<Vector2> _restOffset;  // from its anchor, so that it holds on a screen of any size

    ORVANE_MEMBERS(InputUIController, (Component), _joystickPadView, _radiusBoundsPixel, _rectTransform)
};

}  // namespace Veskar::Core::Template::Joystick
