#include "player/joystick/JoystickViews.h"

namespace Veskar::Core::Template::Joystick {

void JoystickPadView::Initialise(int radiusBoundsPixel, Vector2 position) {
    _radiusBoundsPixel = static_cast<float>(radiusBoundsPixel);
    SetPosition(position);
}

void JoystickPadView::Set(Vector3 direction) {
    if (_radiusBoundsPixel == 0) return;

    _padRect->GetTransform().SetPosition(
        Vector3::FromXY(_startPosition + ClampLength(direction.XY(), _radiusBoundsPixel)));
}

void JoystickPadView::Reset(Vector2 position) {
    SetPosition(position);
    _padRect->SetOffset(Vector2::Zero());
}

void InputUIController::SetUI(const PointerEvent& press) {
    _rectTransform->GetTransform().SetPosition(Vector3::FromXY(press.PressPosition));
    _joystickPadView->SetPosition(press.PressPosition);
}

void InputUIController::UpdateUI(Vector3 direction) {
    _joystickPadView->Set(direction);
}

void InputUIController::ResetView() {
    if (!_restOffset) return;  // never shown, so never moved

    _rectTransform->SetOffset(*_restOffset);
    _joystickPadView->Reset(_rectTransform->ScreenArea().Centre());
}

void InputUIController::OnWake() {
    _restOffset = _rectTransform->Offset();
    _joystickPadView->Initialise(_radiusBoundsPixel, _rectTransform->ScreenArea().Centre());
}

}  // namespace Veskar::Core::Template::Joystick
