#include "game/shell/startup/ForceUpdatePopup.h"

#include "framework/flow/views/ViewProviders.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_forceUpdate = "ForceUpdate";

}  // namespace

FSForceUpdatePopup::FSForceUpdatePopup(std::function<void()> openStorePage) : _openStorePage(std::move(openStorePage)) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMForceUpdatePopup>>();
}

FSForceUpdatePopup::ProcessResult FSForceUpdatePopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (message.AsString() != k_forceUpdate) return FSBase::ProcessMessage(message);

    _openStorePage();
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Mirel::Game
