#include "player/joystick/InputHandler.h"

#include "engine/base/Global.h"
#include "engine/input/Input.h"
#include "engine/input/KeyBlock.h"
#include "engine/scene/SceneObject.h"
#include "player/joystick/JoystickViews.h"

namespace Veskar::Core::Template::Joystick {
namespace {

/// As if it came down here and now.
std::optional<PointerEvent> HeldPointer() {
    for (const Touch& touch : Input::Touches())
        if (!touch.IsOver()) return PointerEvent{touch.Finger, touch.Position, touch.Position};
    const Mouse& mouse = Input::GetMouse();
    if (mouse.IsHeld) return PointerEvent{PointerEvent::MousePointer, mouse.Position, mouse.Position};
    return std::nullopt;
}

}  // namespace

void InputHandler::Set(const PointerEvent& press) {
    // After a pause the resting touch provider would drown out the mouse for the whole of its first drag.
    if (!_hasPress && press.Pointer == PointerEvent::MousePointer) {
        _inputState.IsTouching = false;
        _touchInputProvider.Forget();
    }
    _hasPress = true;
    if (_inputState.IsTouching) return;

    _inputUIController->SetUI(press);
    _inputState.IsTouching = true;
    if (press.Pointer != PointerEvent::MousePointer) _touchInputProvider.Begin(press.Pointer, press.PressPosition);
    // The mouse must see the press in the frame in which it begins.
    for (IInputProvider* provider : Providers()) provider->GetDirection();
}

void InputHandler::Reset() {
    _inputUIController->ResetView();
    _inputState.IsTouching = false;
    _hasPress = _isPressTakenUp = false;
}

void InputHandler::Resume() {
    Reset();
    const std::optional<PointerEvent> held = HeldPointer();
    if (!held) return;
    Set(*held);
    _isPressTakenUp = true;
}

void InputHandler::SetEnabled(bool isEnabled) {
    Component::SetEnabled(isEnabled);
    if (_parentObject) _parentObject->SetActive(isEnabled);
    _inputVariable->SetValue(Vector3::Zero());
    _inputState.IsTouching = isEnabled;
    if (!isEnabled) {
        _hasPress = _isPressTakenUp = false;
        for (IInputProvider* provider : Providers()) provider->Reset();
    }
    _inputUIController->ResetView();
}

void InputHandler::OnWake() {
    _controllerInputProvider = ControllerInputProvider(static_cast<float>(_inputUIController->RadiusBoundsPixel()));
}

void InputHandler::OnFrame() {
    if (_isPressTakenUp && !HeldPointer()) Reset();

    std::optional<Vector3> direction;
    for (IInputProvider* provider : Providers()) {
        direction = provider->GetDirection();
        if (direction) break;
    }
    // What covers the game stops new presses, but neither a stick nor what was held before it came.
    if (Global<KeyBlock>().By) direction.reset();

    // A stick that is let go ends no press, and would leave the knob where it was.
    if (direction || _isKnobAway) _inputUIController->UpdateUI(direction.value_or(Vector3::Zero()));
    _isKnobAway = direction.has_value();
    _inputVariable->SetValue(direction.value_or(Vector3::Zero()).Normalised());
}

void InputHandler::OnPause(bool isPaused) {
    if (!isPaused) return;

    _inputVariable->SetValue(Vector3::Zero());
    Reset();
}

std::array<IInputProvider*, 4> InputHandler::Providers() {
    return {&_controllerInputProvider, &_touchInputProvider, &_mouseInputProvider, &_debugInputProvider};
}

void TouchView::OnPointerDown(const PointerEvent& event) {
    if (!_pointer) _pointer = event.Pointer;
    _inputHandler->Set(event);
}

void TouchView::OnPointerUp(const PointerEvent& event) {
    if (_pointer && _pointer != event.Pointer) return;

    _pointer.reset();
    _inputHandler->Reset();
}

}  // namespace Veskar::Core::Template::Joystick
