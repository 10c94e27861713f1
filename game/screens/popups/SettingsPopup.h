#pragma once

// The player's switches, the way to support, store and legal pages, and the player's id to quote there. A switch
// counts at once: there is nothing to confirm.

#include <string_view>

#include "framework/flow/FSBase.h"
#include "game/screens/popups/FVPopup.h"
#include "game/screens/popups/SettingsSwitches.h"

namespace Orvane {
class Label;
}

namespace Veskar::Mirel::Game {
class RateAppGameService;
}

namespace Veskar::Mirel::SettingsPopup::UI {

class FMSettingsPopup final : public Framework::Flow::FMBaseUI {
public:
    /// Signals no change.
    void Show(const Services::SettingsService& settings, std::string_view playerId);

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

private:
    Ref<Label> _playerIdTex;
    Ref<SettingsSwitches> _switches;

    ORVANE_MEMBERS(FMSettingsPopup, (FMBaseUI), _playerIdTex, _switches)
};

using FVSettingsPopup = FVPopup<FMSettingsPopup>;

class FSSettingsPopup final : public Framework::Flow::FSBase {
public:
    FSSettingsPopup(Services::SettingsService& settingsService, Game::RateAppGameService& rateAppService);

protected:
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    /// False for a name that it does not know.
    bool TryPress(std::string_view name);

    Services::SettingsService& _settingsService;
    Game::RateAppGameService& _rateAppService;
};

}  // namespace Veskar::Mirel::SettingsPopup::UI
