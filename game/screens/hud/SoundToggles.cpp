#include "game/screens/hud/SoundToggles.h"

#include "engine/ui/controls/Toggle.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/SettingsService.h"

namespace Veskar::Mirel::Game {

void SoundToggles::OnEnabled() {
    auto* settings = AppService<SettingsService>();
    if (!settings) return;

    _musicToggle->SetOnSilently(settings->IsMusicEnabled());
    _sfxToggle->SetOnSilently(settings->IsSFXEnabled());
    _musicToggle->OnValueChanged().Subscribe(this, [settings](bool isOn) { settings->ToggleMusic(isOn); });
    _sfxToggle->OnValueChanged().Subscribe(this, [settings](bool isOn) { settings->ToggleSfx(isOn); });
}

void SoundToggles::OnDisabled() {
    if (_musicToggle) _musicToggle->OnValueChanged().UnsubscribeAll(this);
    if (_sfxToggle) _sfxToggle->OnValueChanged().UnsubscribeAll(this);
}

}  // namespace Veskar::Mirel::Game
