/*
 * Copies the settings into the toggles, and the toggles' messages back into the settings. The name
 * in a message picks the setting, so the toggles must be named exactly as the constants below.
 */
#include "game/screens/popups/SettingsSwitches.h"

#include "engine/base/Casts.h"
#include "framework/flow/views/FIToggle.h"
#include "game/arena/sceneservices/SettingsService.h"

namespace Veskar::Mirel {
namespace {

constexpr const char* k_music = "Music";
constexpr const char* k_sfx = "Sfx";
constexpr const char* k_vibration = "Vibration";
constexpr const char* k_joystick = "Joystick";

}  // namespace

void SettingsSwitches::Show(const Services::SettingsService& settings) {
    // Silently, so that filling the rows does not come back through TrySwitch as changes made by
    // the player.
    _musicToggle->SetOnSilently(settings.IsMusicEnabled());
    _sfxToggle->SetOnSilently(settings.IsSFXEnabled());
    _vibrationToggle->SetOnSilently(settings.IsVibrationEnabled());
    _joystickToggle->SetOnSilently(settings.IsJoystickEnabled());
    _vibrationRow->SetActive(settings.IsVibrationSupported());
}

bool SettingsSwitches::TrySwitch(const Framework::Flow::IFlowMessage& message, Services::SettingsService& settings) {
    // The type is tested before the name, so a button message that happened to read "Music" would
    // switch nothing.
    const auto* toggle = As<Framework::Flow::FIToggle::ToggleChangedMessage>(&message);
    if (!toggle) return false;

    const std::string name = toggle->Name();
    if (name == k_music) {
        settings.ToggleMusic(toggle->Value);
    } else if (name == k_sfx) {
        settings.ToggleSfx(toggle->Value);
    } else if (name == k_vibration) {
        settings.ToggleVibration(toggle->Value);
    } else if (name == k_joystick) {
        settings.ToggleJoystick(toggle->Value);
    } else {
        // A toggle with another name is not claimed, which leaves the message to the caller.
        return false;
    }
    return true;
}

}  // namespace Veskar::Mirel
