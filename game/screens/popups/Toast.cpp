/*
 * Puts one message into the scene's toast and waits for its button. The state keeps the text until
 * the view is provided; the Ok message then pops the state and runs the callback, if there is one.
 */
#include "game/screens/popups/Toast.h"

#include "engine/ui/Label.h"
#include "framework/flow/views/ViewProviders.h"

namespace Veskar::Mirel::Common {
namespace {

constexpr const char* k_okMessage = "Ok";

}  // namespace

void FMToast::Set(std::string_view text) {
    _infoText->SetText(text);
}

std::shared_ptr<Framework::Flow::IFlowView> FMToast::GetFlowView() {
    return GetOrMakeView<FVToast>(*this);
}

FSToast::FSToast(std::string message, std::function<void()> onConfirmed)
    : _message(std::move(message)), _onConfirmed(std::move(onConfirmed)) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMToast>>();
}

void FSToast::OnViewProvided() {
    ViewAs<FVToast>()->Popup->Set(_message);
    FSBase::OnViewProvided();
}

FSToast::ProcessResult FSToast::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    // Anything but Ok goes to the base class, and the callback does not run for it.
    if (message.AsString() != k_okMessage) return FSBase::ProcessMessage(message);

    // In this order, or a state that the callback pushes would be the one to go.
    _stack->Pop();
    if (_onConfirmed) _onConfirmed();
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Mirel::Common
