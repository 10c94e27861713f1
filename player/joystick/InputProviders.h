#pragma once

// The sources of the joystick's direction. Each answers in pixels from where the press began.

#include <optional>

#include "engine/base/Vector.h"

namespace Orvane {
struct Touch;
}

namespace Veskar::Core::Template::Joystick {

struct InputState {
    bool IsTouching = false;  // a press of the joystick is in progress
};

struct IInputProvider {
    virtual ~IInputProvider() = default;
    /// None: no opinion in this frame.
    virtual std::optional<Vector3> GetDirection() = 0;
    virtual void Reset() = 0;
};

/// A stick, or the arrow keys.
class ControllerInputProvider : public IInputProvider {
public:
    /// What a full tilt counts as.
    void SetRadius(float pixels) { _radius = pixels; }

    std::optional<Vector3> GetDirection() override;
    void Reset() override {}

private:
    float _radius = 0;
};

/// Follows the first finger that comes down during a press, until that lifts.
class TouchInputProvider : public IInputProvider {
public:
    explicit TouchInputProvider(const InputState& inputState) : _inputState(inputState) {}

    void Begin(int finger, Vector2 position);

    std::optional<Vector3> GetDirection() override;
    void Reset() override;
    /// Unlike `Reset`, leaves it without an opinion.
    void Forget();

private:
    void Follow(const Touch& touch);

    const InputState& _inputState;
    Vector2 _beginPosition;
    std::optional<Vector2> _delta;
    std::optional<int> _id;
};

class MouseInputProvider : public IInputProvider {
public:
    explicit MouseInputProvider(const InputState& inputState) : _inputState(inputState) {}

    std::optional<Vector3> GetDirection() override;
    void Reset() override;

private:
    const InputState& _inputState;
    std::optional<Vector2> _beginPosition;
    std::optional<Vector2> _delta;
};

/// For automated play.
class DebugInputProvider : public IInputProvider {
public:
    void SetDebugDirection(std::optional<Vector3> direction) { _debugDirection = direction; }

    std::optional<Vector3> GetDirection() override { return _debugDirection; }
    void Reset() override { _debugDirection.reset(); }

private:
    std::optional<Vector3> _debugDirection;
};

}  // namespace Veskar::Core::Template::Joystick
