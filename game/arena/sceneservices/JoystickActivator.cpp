/*
 * Applies the stored joystick setting once at start, then follows its toggle event while the scene
 * runs. Without a settings service the picture stays as the scene has it.
 */
#include "game/arena/sceneservices/JoystickActivator.h"

#include "engine/scene/SceneObject.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/SettingsService.h"

namespace Veskar::Mirel::Game {

void JoystickActivator::OnStart() {
    auto* settings = AppService<SettingsService>();
    if (!settings) return;

    Show(settings->IsJoystickEnabled());
    settings->OnJoystickToggled.Subscribe(this, &JoystickActivator::Show);
}

void JoystickActivator::Show(bool isShown) {
    _inputUIController->GetObject().SetActive(isShown);
    _inputUIController->SetEnabled(isShown);
}

}  // namespace Veskar::Mirel::Game
