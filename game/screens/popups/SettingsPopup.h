#pragma once

// The player's switches, the way to support, store and legal pages, and the player's id to quote there. A switch
// counts at once: there is nothing to confirm.

#include <string_view>

#include "framework/flow/FSBase.h"
#include "game/screens/popups/FVPopup.h"

namespace Orvane {
class Label;
class Toggle;
}  // namespace Orvane

namespace Veskar::Mirel::Game {
class RateAppGameService;
}

namespace Veskar::Mirel::Services {
class SettingsService;
}

namespace Veskar::Mirel::SettingsPopup::UI {

class FMSettingsPopup final : public Framework::Flow::FMBaseUI {
public:
    /// Signals no change.
    void Show(const Services::SettingsService& settings, std::string_view playerId);

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

private:
    Ref<Label> _playerIdTex;
    Ref<Toggle> _musicToggle;
    Ref<Toggle> _sfxToggle;
    Ref<Toggle> _vibrationToggle;
    Ref<Toggle> _joystickToggle;
    Ref<SceneObject> _vibrationRow;  // hidden on a device that cannot vibrate

    ORVANE_MEMBERS(FMSettingsPopup, (FMBaseUI), _playerIdTex, _musicToggle, _sfxToggle, _vibrationToggle,
                   _joystickToggle, _vibrationRow)
};

using FVSettingsPopup = FVPopup<FMSettingsPopup>;

class FSSettingsPopup final : public Framework::Flow::FSBase {
public:
    FSSettingsPopup(Services::SettingsService& settingsService, Game::RateAppGameService& rateAppService);

protected:
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    /// Both are false for a name that they do not know.
    bool TrySwitch(std::string_view name, bool isOn);
    bool TryPress(std::string_view name);

    Services::SettingsService& _settingsService;
    Game::RateAppGameService& _rateAppService;
};

}  // namespace Veskar::Mirel::SettingsPopup::UI
