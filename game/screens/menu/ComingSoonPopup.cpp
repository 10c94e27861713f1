/*
 * Gives the popup a view that is looked up in the scene, and pops the popup from the stack on
 * "Close". Other messages go on to the base state.
 */
#include "game/screens/menu/ComingSoonPopup.h"

#include "framework/flow/views/ViewProviders.h"

namespace Veskar::Mirel::Game {

FSComingSoonPopup::FSComingSoonPopup() {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMComingSoonPopup>>();
}

FSComingSoonPopup::ProcessResult FSComingSoonPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    constexpr const char* k_close = "Close";
    if (message.AsString() != k_close) return FSBase::ProcessMessage(message);
    _stack->Pop();
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Mirel::Game
