/*
 * Shows a translated text with an enter button that stays off until a set time has been counted.
 * The state hands its data to the view, then adds up unscaled frame time while it is active. The
 * enter message pops the popup and then runs the action. The data is held by reference, so it has
 * to outlive the state.
 */
#include "game/screens/run/ArenaEntrancePopup.h"

#include "engine/base/Clock.h"
#include "engine/ui/Label.h"
#include "framework/flow/views/FIButton.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/screens/widgets/InteractiveOrGrey.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_enter = "Enter";

}  // namespace

void FMArenaEntrancePopup::Setup(const ArenaEntrancePopupData& data) {
    _enterButtonText->SetText(Translate(data.TapToContinueText));
    _commanderText->SetText(Translate(data.CommanderText));
    // With a duration of zero or less the button is on from the start, and StateUpdate_Active
    // returns early without touching it.
    SetButtonEnabled(data.Duration <= 0);
}

void FMArenaEntrancePopup::SetButtonEnabled(bool enabled) {
    _enterButton->SetLocalState(InteractiveOrGrey(enabled));
    _enterButtonTextObject->SetActive(enabled);
}

std::shared_ptr<Framework::Flow::IFlowView> FMArenaEntrancePopup::GetFlowView() {
    return GetOrMakeView<FVArenaEntrancePopup>(*this);
}

FSArenaEntrancePopup::FSArenaEntrancePopup(const ArenaEntrancePopupData& arenaEntryData,
                                           std::function<void()> enterAction)
    : _arenaEntrancePopupData(arenaEntryData), _enterAction(std::move(enterAction)) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMArenaEntrancePopup>>();
}

void FSArenaEntrancePopup::OnViewProvided() {
    Popup().Setup(_arenaEntrancePopupData);
    FSBase::OnViewProvided();
}

void FSArenaEntrancePopup::StateUpdate_Active() {
    FSBase::StateUpdate_Active();
    const float duration = _arenaEntrancePopupData.Duration;
    if (_timer >= duration) return;

    _timer += Clock::UnscaledFrameTime();
    // Sent on each counted frame, and true only on the last. With a duration of 1 and frames of
    // 0.4, the third reaches 1.2 and enables the button; later frames return above.
    Popup().SetButtonEnabled(_timer >= duration);
}

FSArenaEntrancePopup::ProcessResult FSArenaEntrancePopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (message.AsString() == k_enter) {
        Popup().SetButtonEnabled(false);
        _stack->Pop();
        if (_enterAction) _enterAction();
    }
    // Other messages are reported as handled too, so none reaches the base class.
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Mirel::Game
