#pragma once

// The player's switches. Each lives in the device's preferences, with whoever acts on it; nothing is kept here.

#include "engine/base/Event.h"
#include "framework/service/IService.h"

namespace Veskar::Framework::Audio {
struct IAudioService;
}

namespace Veskar::Framework::Haptics {
struct IHapticService;
}

namespace Veskar::Mirel::Game {
class SettingsData;
}

namespace Veskar::Mirel::Services {

class SettingsService final : public Framework::Service::IService, public Framework::Service::IAppFocusSubscriber {
public:
    /// Both services outlive it. Without the second, vibration is unsupported and off.
    SettingsService(Framework::Audio::IAudioService& audioService, Framework::Haptics::IHapticService* hapticService,
                    Game::SettingsData* settingsData);

    bool IsMusicEnabled() const;
    bool IsSFXEnabled() const;
    bool IsVibrationEnabled() const;
    bool IsVibrationSupported() const;
    bool IsJoystickEnabled() const;

    /// Tells whether it is to be shown from now on.
    Event<bool> OnJoystickToggled;

    void ToggleMusic(bool isOn);
    void ToggleJoystick(bool isOn);
    /// Voices go with the effects.
    void ToggleSfx(bool isOn);
    void ToggleVibration(bool isOn);

    Game::SettingsData* GetSettingsData() const { return _settingsData; }

    /// Without the focus the game is silent, whatever the switches say.
    void AppLostFocus() override;
    void AppGainedFocus() override;

private:
    Framework::Audio::IAudioService& _audioService;
    Framework::Haptics::IHapticService* _hapticService;
    Game::SettingsData* _settingsData;
};

}  // namespace Veskar::Mirel::Services

namespace Veskar::Mirel::Game {
using Mirel::Services::SettingsService;
}
