/*
 * Asks the player one question with two answers and runs the action that belongs to the answer.
 * The state finds its popup in the scene, fills the three labels when the view is provided, and
 * from then on reacts to messages by their text.
 */
#include "game/screens/run/ConfirmationPopup.h"

#include "engine/ui/Label.h"
#include "framework/flow/views/ViewProviders.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_confirm = "Confirm";
constexpr const char* k_decline = "Decline";

}  // namespace

void FMConfirmationPopup::UpdateConfirmationText(const ConfirmationPopupData& data) {
    _confirmationText->SetText(Translate(data.ConfirmationText));
    _acceptText->SetText(Translate(data.AcceptText));
    _decilineText->SetText(Translate(data.DeclineText));
}

std::shared_ptr<Framework::Flow::IFlowView> FMConfirmationPopup::GetFlowView() {
    return GetOrMakeView<FVConfirmationPopup>(*this);
}

// The texts are held by reference, not copied, so the caller must keep the data alive until the
// view has been provided.
FSConfirmationPopup::FSConfirmationPopup(std::function<void()> confirmAction, std::function<void()> declineAction,
                                         const ConfirmationPopupData& confirmationData)
    : _confirmAction(std::move(confirmAction)),
      _declineAction(std::move(declineAction)),
      _confirmationData(confirmationData) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMConfirmationPopup>>();
}

void FSConfirmationPopup::OnViewProvided() {
    ViewAs<FVConfirmationPopup>()->Popup->UpdateConfirmationText(_confirmationData);
    FSBase::OnViewProvided();
}

FSConfirmationPopup::ProcessResult FSConfirmationPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    const std::string text = message.AsString();
    // An empty action is skipped, because calling an empty `std::function` throws. A text that
    // matches neither constant is still reported as handled.
    if (text == k_confirm && _confirmAction) _confirmAction();
    if (text == k_decline && _declineAction) _declineAction();
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Mirel::Game
