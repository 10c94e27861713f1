#include "game/screens/run/FSPausePopup.h"

#include "framework/flow/views/ViewProviders.h"
#include "player/ui/FMBaseUI.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_objectName = "PausePopup";
constexpr const char* k_resume = "ResumePause";

}  // namespace

FSPausePopup::FSPausePopup(Services::TimeScaleService& timeScaleService) : _timeScaleService(timeScaleService) {
    namespace Flow = Framework::Flow;
    _viewProvider = std::make_shared<Flow::FindNamedMonoInSceneViewProvider<Flow::FMBaseUI>>(k_objectName);
}

void FSPausePopup::OnViewProvided() {
    _timeScaleService.AddPauseReason(Services::PauseReason::UI);
    FSBase::OnViewProvided();
}

// Not before the popup has gone: until then the game's state is not listening, and would miss a death or a win.
void FSPausePopup::StateExit_Detaching() {
    FSBase::StateExit_Detaching();
    _timeScaleService.RemovePauseReason(Services::PauseReason::UI);
}

FSPausePopup::ProcessResult FSPausePopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (message.AsString() == k_resume) _stack->Pop();
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Mirel::Game
