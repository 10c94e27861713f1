/*
 * Passes each setting on to whoever keeps it: the audio groups, the haptic service or, for the
 * joystick, the stored preferences. It holds no copy, so the getters tell the state as it is now.
 * Focus changes set the overall volume and leave the mute state of the groups alone.
 */
#include "game/arena/sceneservices/SettingsService.h"

#include "engine/audio/AudioSystem.h"
#include "engine/base/Global.h"
#include "engine/device/Preferences.h"
#include "player/audio/IAudioService.h"
#include "player/haptics/HapticService.h"

namespace Veskar::Mirel::Services {
namespace {

constexpr const char* k_sfxGroup = "SFX";
constexpr const char* k_voGroup = "VO";
constexpr const char* k_musicGroup = "Music";
constexpr const char* k_joystickId = "Joystick";

}  // namespace

SettingsService::SettingsService(Framework::Audio::IAudioService& audioService,
                                 Framework::Haptics::IHapticService* hapticService, Game::SettingsData* settingsData)
    : _audioService(audioService), _hapticService(hapticService), _settingsData(settingsData) {}

bool SettingsService::IsMusicEnabled() const {
    return !_audioService.IsGroupMuted(k_musicGroup);
}

bool SettingsService::IsSFXEnabled() const {
    // The voice group is not asked, since `ToggleSfx` sets both alike.
    return !_audioService.IsGroupMuted(k_sfxGroup);
}

bool SettingsService::IsVibrationEnabled() const {
    // Without a haptic service vibration counts as off and unsupported, and toggling it does
    // nothing.
    return _hapticService && _hapticService->IsEnabled();
}

bool SettingsService::IsVibrationSupported() const {
    return _hapticService && _hapticService->Supported();
}

bool SettingsService::IsJoystickEnabled() const {
    // The default of 1 shows the joystick until the player turns it off.
    return Preferences::GetInt(k_joystickId, 1) > 0;
}

void SettingsService::ToggleMusic(bool isOn) {
    _audioService.SetGroupMuted(k_musicGroup, !isOn);
}

void SettingsService::ToggleJoystick(bool isOn) {
    // Stored before the event goes out, so a subscriber that calls `IsJoystickEnabled` already
    // reads the new value.
    Preferences::SetInt(k_joystickId, isOn ? 1 : 0);
    OnJoystickToggled.Raise(isOn);
}

void SettingsService::ToggleSfx(bool isOn) {
    _audioService.SetGroupMuted(k_sfxGroup, !isOn);
    _audioService.SetGroupMuted(k_voGroup, !isOn);
}

void SettingsService::ToggleVibration(bool isOn) {
    if (_hapticService) _hapticService->SetEnabled(isOn);
}

void SettingsService::AppLostFocus() {
    Global<AudioSystem>().SetVolume(0);
}

void SettingsService::AppGainedFocus() {
    Global<AudioSystem>().SetVolume(1);
}

}  // namespace Veskar::Mirel::Services
