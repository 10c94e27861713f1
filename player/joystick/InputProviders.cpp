#include "player/joystick/InputProviders.h"

#include "engine/input/Input.h"

namespace Veskar::Core::Template::Joystick {
namespace {

constexpr float k_deadZone = 0.1f;

std::optional<Vector3> AsDirection(std::optional<Vector2> delta) {
    return delta ? std::optional(Vector3::FromXY(*delta)) : std::nullopt;
}

}  // namespace

std::optional<Vector3> ControllerInputProvider::GetDirection() {
    const Vector3 tilt{Input::AxisValue(Axis::Horizontal), Input::AxisValue(Axis::Vertical)};
    return tilt.Length() >= k_deadZone ? std::optional(tilt * _radius) : std::nullopt;
}

void TouchInputProvider::Begin(int finger, Vector2 position) {
    _id = finger;
    _beginPosition = position;
    _delta = Vector2::Zero();
}

std::optional<Vector3> TouchInputProvider::GetDirection() {
    if (_inputState.IsTouching) {
        for (const Touch& touch : Input::Touches()) Follow(touch);
    } else {
        Forget();
    }
    return AsDirection(_delta);
}

void TouchInputProvider::Reset() {
    _beginPosition = {};
    _delta = Vector2::Zero();
    _id.reset();
}

void TouchInputProvider::Forget() {
    _delta.reset();
    _id.reset();
}

void TouchInputProvider::Follow(const Touch& touch) {
    if (!_id && touch.Phase == TouchPhase::Began) Begin(touch.Finger, touch.Position);
    if (_id != touch.Finger) return;

    if (touch.Phase == TouchPhase::Ended) return Forget();
    _delta = touch.Position - _beginPosition;
}

std::optional<Vector3> MouseInputProvider::GetDirection() {
    const Mouse& mouse = Input::GetMouse();
    // The joystick counts as touched after it was enabled, but a mouse that only hovers must not steer.
    if (!_inputState.IsTouching || !mouse.IsHeld) {
        _delta.reset();
        _beginPosition.reset();
    } else if (Input::Touches().empty()) {
        if (!_beginPosition) _beginPosition = mouse.Position;
        _delta = mouse.Position - *_beginPosition;
    }
    return AsDirection(_delta);
}

void MouseInputProvider::Reset() {
    _beginPosition.reset();
    _delta = Vector2::Zero();
}

}  // namespace Veskar::Core::Template::Joystick
