/*
 * Shows a given sentence on a popup from the scene and answers two messages with a scene load. The
 * text is set when the view is provided, before the base class goes on.
 */
#include "game/screens/run/EndToast.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/progress/run/GameTransitionData.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_openMainMenuMessage = "MainMenu";
constexpr const char* k_restartMessage = "Restart";

}  // namespace

void FMEndToast::Set(std::string_view text) {
    _infoText->SetText(text);
}

std::shared_ptr<Framework::Flow::IFlowView> FMEndToast::GetFlowView() {
    return GetOrMakeView<FVEndToast>(*this);
}

FSEndToast::FSEndToast(FSEndToastParams stateParams) : _params(std::move(stateParams)) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMEndToast>>();
}

void FSEndToast::OnViewProvided() {
    ViewAs<FVEndToast>()->Popup->Set(_params.Message);
    FSBase::OnViewProvided();
}

FSEndToast::ProcessResult FSEndToast::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    const std::string text = message.AsString();
    // Other texts go to the base class. Past this line the text is one of the two, so one
    // comparison is enough below: "Restart" loads the game scene, and what remains must be
    // "MainMenu".
    if (text != k_openMainMenuMessage && text != k_restartMessage) return FSBase::ProcessMessage(message);

    Scenes::Load(text == k_restartMessage ? GameSceneName : MainSceneName);
    TryBusy();
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Mirel::Game
