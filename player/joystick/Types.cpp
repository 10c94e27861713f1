#include "player/joystick/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/SceneObject.h"
#include "player/joystick/InputHandler.h"
#include "player/joystick/JoystickViews.h"
#include "player/joystick/KeyboardInput.h"

namespace Veskar::Core::Template::Joystick {

void RegisterTypes(TypeRegistry& types) {
    types.Add<InputHandler>().Needs({"InputUIController", "InputVariable"});
    types.Add<InputUIController>().Needs({"JoystickPadView", "RectTransform"});
    types.Add<InputVariable>();
    types.Add<JoystickPadView>().Needs({"PadRect"});
    types.Add<TouchView>().Needs({"InputHandler"});
    types.Add<Mirel::Game::Input::KeyboardInput>();
}

}  // namespace Veskar::Core::Template::Joystick
