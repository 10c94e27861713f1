/*
 * Shows the player's switches and passes each message along a fixed chain: first to the switches,
 * then to the check for closing, and last to the base state.
 */
#include "game/screens/run/PauseSettingsPopup.h"

#include "framework/flow/views/ViewProviders.h"

namespace Veskar::Mirel::Game {

std::shared_ptr<Framework::Flow::IFlowView> FMPauseSettingsPopup::GetFlowView() {
    return GetOrMakeView<FVPauseSettingsPopup>(*this);
}

FSPauseSettingsPopup::FSPauseSettingsPopup(Mirel::Services::SettingsService& settingsService)
    : _settingsService(settingsService) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMPauseSettingsPopup>>();
}

void FSPauseSettingsPopup::OnViewProvided() {
    // The switches are filled from the service before the base class carries on with the view.
    ViewAs<FVPauseSettingsPopup>()->Popup->Switches->Show(_settingsService);
    FSBase::OnViewProvided();
}

// A message that a switch takes goes no further. Closing pops only this state, so the pause popup
// below is on top again.
FSPauseSettingsPopup::ProcessResult FSPauseSettingsPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (SettingsSwitches::TrySwitch(message, _settingsService)) return ProcessResult::OK_ActionedExclusive;
    if (message.AsString() != k_close) return FSBase::ProcessMessage(message);
    _stack->Pop();
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Mirel::Game
