#include "game/screens/choices/FSPausingPopup.h"

#include <utility>

#include "game/common/timescale/TimeScaleService.h"

namespace Veskar::Mirel::Game {

void FSPausingPopup::OnViewProvided() {
    Open();
    _isPausing = true;
    _timeScaleService.AddPauseReason(Services::PauseReason::UI);
    FSBase::OnViewProvided();
}

FSPausingPopup::ProcessResult FSPausingPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (!_isClosing) Answer(message.AsString());
    return ProcessResult::OK_ActionedExclusive;
}

void FSPausingPopup::Close() {
    if (!std::exchange(_isClosing, true)) _stack->Pop();
}

void FSPausingPopup::StateExit_Detaching() {
    FSBase::StateExit_Detaching();
    LiftPause();
}

void FSPausingPopup::OnDropped() {
    FSBase::OnDropped();
    LiftPause();
}

void FSPausingPopup::LiftPause() {
    if (std::exchange(_isPausing, false)) _timeScaleService.RemovePauseReason(Services::PauseReason::UI);
}

}  // namespace Veskar::Mirel::Game
