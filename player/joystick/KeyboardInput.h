#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Component.h"
#include "player/joystick/InputProviders.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game::Input {

/// Steers by the keys alone. It writes in every frame, zero too, so it cannot share a scene with the joystick.
class KeyboardInput final : public Component, public Core::Template::Joystick::IInputProvider {
public:
    std::optional<Vector3> GetDirection() override {
        return Vector3{Orvane::Input::AxisValue(Orvane::Axis::Horizontal),
                       Orvane::Input::AxisValue(Orvane::Axis::Vertical), 0};
    }
    void Reset() override {}

    void OnFrame() override {
        if (_input) _input->SetValue(*GetDirection());
    }

private:
    Core::Template::Joystick::InputVariable* _input = nullptr;

    ORVANE_MEMBERS(KeyboardInput, (), _input)
};

}  // namespace Veskar::Mirel::Game::Input
