/*
 * Puts the joystick prefab on a canvas in a test world, and gives tests short ways to feed input
 * and to read where base and knob stand. Events go in through Input, and the result is read from
 * the shared input variable asset.
 */
#pragma once

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "player/joystick/InputHandler.h"
#include "player/joystick/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::Template::Joystick {

/// The game's own joystick on a screen of 720 x 1280. Each helper lets a frame pass.
class JoystickWorld : public testing::Test {
protected:
    JoystickWorld() { world.RunFrames(); }

    void Finger(TouchPhase phase, Vector2 position, int finger = 0) { Feed(TouchEvent{finger, phase, position}); }
    void Feed(InputEvent event) {
        Input::Feed(std::move(event));
        world.RunFrames();
    }

    // The child is looked up at each call, so the answer is its present position.
    Vector2 Base() const { return joystick.FindChild("TouchArea/Base")->GetTransform().Position().XY(); }
    Vector2 Knob() const { return joystick.FindChild("TouchArea/Base/Knob")->GetTransform().Position().XY(); }

    // These members are built in this order, which matters: the world registers the types before
    // the prefab is loaded, and handler is taken from the finished joystick. The prefab must carry
    // an InputHandler, as the pointer is dereferenced unchecked.
    TestWorld world{{.Registrations = {RegisterTypes}}};
    SceneObject& joystick =
        Assets::Load<Orvane::Template>("Prefabs/UI/Joystick")->Instantiate(&world.Add<Canvas>("Canvas").GetObject());
    InputHandler& handler = *joystick.GetComponent<InputHandler>();
    InputVariable& input = *Assets::Load<InputVariable>("Variables/InputVariable");
};

}  // namespace Veskar::Core::Template::Joystick
