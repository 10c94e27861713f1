#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Toggle;
}
namespace Veskar::Framework::Flow {
struct IFlowMessage;
}
namespace Veskar::Mirel::Services {
class SettingsService;
}

namespace Veskar::Mirel {

/// The rows for music, sound, vibration and joystick, in the menu's settings and in those of a paused run.
class SettingsSwitches final : public Component {
public:
    /// Signals no change.
    void Show(const Services::SettingsService& settings);
    /// For the screen's state. False when the message comes from none of the switches.
    static bool TrySwitch(const Framework::Flow::IFlowMessage& message, Services::SettingsService& settings);

private:
    Ref<Toggle> _musicToggle;
    Ref<Toggle> _sfxToggle;
    Ref<Toggle> _vibrationToggle;
    Ref<Toggle> _joystickToggle;
    Ref<SceneObject> _vibrationRow;  // hidden on a device that cannot vibrate

    ORVANE_MEMBERS(SettingsSwitches, (), _musicToggle, _sfxToggle, _vibrationToggle, _joystickToggle, _vibrationRow)
};

}  // namespace Veskar::Mirel
