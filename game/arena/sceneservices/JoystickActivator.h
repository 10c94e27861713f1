#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"
#include "player/joystick/JoystickViews.h"

namespace Veskar::Mirel::Game {

/// Hides the picture of the joystick from a player who has turned it off in the settings.
class JoystickActivator final : public Component {
public:
    void OnStart() override;

private:
    void Show(bool isShown);

    Ref<Core::Template::Joystick::InputUIController> _inputUIController;

    ORVANE_MEMBERS(JoystickActivator, (), _inputUIController)
};

}  // namespace Veskar::Mirel::Game
