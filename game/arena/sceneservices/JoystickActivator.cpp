#include "game/arena/sceneservices/JoystickActivator.h"

#include "engine/scene/SceneObject.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/SettingsService.h"

namespace Veskar::Mirel::Game {

void JoystickActivator::OnStart() {
    const auto* settings = AppService<SettingsService>();
    if (!settings) return;

    const bool isEnabled = settings->IsJoystickEnabled();
    _inputUIController->GetObject().SetActive(isEnabled);
    _inputUIController->SetEnabled(isEnabled);
}

}  // namespace Veskar::Mirel::Game
