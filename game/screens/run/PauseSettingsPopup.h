/*
 * Pairs a scene object that holds the switches with the flow state that drives them. The state
 * reaches the switches through its view and works on the settings service directly.
 */
#pragma once

// The player's switches, above the pause popup. Each acts at once.

#include "framework/flow/FSBase.h"
#include "game/screens/popups/FVPopup.h"
#include "game/screens/popups/SettingsSwitches.h"

namespace Veskar::Mirel::Game {

class FMPauseSettingsPopup final : public Framework::Flow::FMBaseUI {
public:
    // Has to be set, as the state uses it as soon as the view is provided.
    Ref<SettingsSwitches> Switches;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMPauseSettingsPopup, (FMBaseUI), Switches)
};

using FVPauseSettingsPopup = FVPopup<FMPauseSettingsPopup>;

class FSPauseSettingsPopup final : public Framework::Flow::FSBase {
public:
    explicit FSPauseSettingsPopup(Mirel::Services::SettingsService& settingsService);

protected:
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    static constexpr const char* k_close = "Close";

    // Not owned: the service has to outlive the popup.
    Mirel::Services::SettingsService& _settingsService;
};

}  // namespace Veskar::Mirel::Game
