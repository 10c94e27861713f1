#include "player/joystick/JoystickViews.h"

#include "engine/ui/Canvas.h"

namespace Veskar::Core::Template::Joystick {

float InputUIController::RadiusBoundsPixel() const {
    return static_cast<float>(_radiusBoundsPixel) * Canvas::PixelsPerUnit();
}

void InputUIController::SetUI(const PointerEvent& press) {
    if (_restOffset) _rectTransform->GetTransform().SetPosition(Vector3::FromXY(press.PressPosition));
}

void InputUIController::UpdateUI(Vector3 direction) {
    _joystickPadView->Set(ClampLength(direction.XY(), RadiusBoundsPixel()) / Canvas::PixelsPerUnit());
}

void InputUIController::ResetView() {
    if (_restOffset) _rectTransform->SetOffset(*_restOffset);
    _joystickPadView->Set(Vector2::Zero());
}

}  // namespace Veskar::Core::Template::Joystick
