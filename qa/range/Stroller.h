#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/Layers.h"

namespace Veskar::Core::Template::Joystick {
class InputHandler;
class InputVariable;
}  // namespace Veskar::Core::Template::Joystick

namespace Veskar::Mirel::Game::Range {

/// Works the joystick while the player does not: in a wide curve, giving way to enemies and rocks.
class Stroller {
public:
    using InputHandler = Core::Template::Joystick::InputHandler;
    using InputVariable = Core::Template::Joystick::InputVariable;

    /// `turnRate` is in degrees a second.
    Stroller(InputHandler& joystick, const InputVariable& input, float turnRate);

    /// Once a frame.
    void Update(Vector3 position, float seconds);

    /// Where he is making for, on the ground.
    Vector2 Course() const { return _course; }

private:
    bool IsPlayerSteering() const;
    Vector2 WayOutOfTrouble(Vector3 position) const;

    Ref<InputHandler> _joystick;
    const InputVariable& _input;
    float _turnRate;
    LayerMask _trouble = LayerMask::Named({"Enemy", "Obstacle"});
    Vector2 _course{0, -1};
    Vector2 _heading = _course;
    float _restLeft = 0;  // seconds before he takes over again
};

}  // namespace Veskar::Mirel::Game::Range
