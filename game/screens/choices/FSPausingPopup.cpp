/*
 * Holds the pause from filling the view until detaching or dropping, and passes each input to the
 * derived class until the first Close.
 */
#include "game/screens/choices/FSPausingPopup.h"

#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Veskar::Mirel::Game {

void FSPausingPopup::OnViewProvided() {
    Open();
    _pause = _timeScaleService.Hold(Services::PauseReason::UI);
    FSBase::OnViewProvided();
}

FSPausingPopup::ProcessResult FSPausingPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    // Input that arrives after Close is still reported as handled, so it reaches neither Answer
    // nor another taker.
    if (_isClosing) return ProcessResult::OK_ActionedExclusive;
    const std::string input = message.AsString();
    try {
        Answer(input);
    } catch (...) {
        Log::Error(Format("{0} failed in {1}: {2}", input, Name(), MessageOf(std::current_exception())));
        Close();
    }
    return ProcessResult::OK_ActionedExclusive;
}

void FSPausingPopup::Close() {
    // The exchange lets only the first call pop; a second would take whatever is then on top.
    if (!std::exchange(_isClosing, true)) _stack->Pop();
}

void FSPausingPopup::StateExit_Detaching() {
    FSBase::StateExit_Detaching();
    _pause.reset();
}

void FSPausingPopup::OnDropped() {
    FSBase::OnDropped();
    _pause.reset();
}

}  // namespace Veskar::Mirel::Game
