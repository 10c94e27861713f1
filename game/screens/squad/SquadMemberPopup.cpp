/*
 * Runs the popup of one squad member as a state on the flow stack. The constructor sets up a
 * provider that finds the popup in the scene, and once the view is there both of its displays are
 * filled from the same data and level. The state ends when a "close" message pops it.
 */
#include "game/screens/squad/SquadMemberPopup.h"

#include "framework/flow/views/ViewProviders.h"
#include "game/arena/troopers/SquadUpgradeData.h"
#include "game/screens/squad/SquadMemberPopupDisplay.h"
#include "game/screens/squad/SquadUpgradeTrackDisplay.h"

namespace Veskar::Mirel::Game::Squads {

std::shared_ptr<Framework::Flow::IFlowView> FMSquadMemberPopup::GetFlowView() {
    return GetOrMakeView<FVSquadMemberPopup>(*this);
}

// Service and data are kept as references and must outlive the popup. The level is a copy, so a
// later purchase would not show here.
FSSquadMemberPopup::FSSquadMemberPopup(const Upgrades::SquadUpgradeService& service, const SquadMemberUpgradeData& data,
                                       int level)
    : _service(service), _data(data), _level(level) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMSquadMemberPopup>>();
}

void FSSquadMemberPopup::OnViewProvided() {
    const FMSquadMemberPopup& popup = *ViewAs<FVSquadMemberPopup>()->Popup;
    popup.SquadMemberPopupDisplay->Initialise(_data, _level);
    popup.SquadUpgradeTrackDisplay->Initialise(_data.SquadLevels, _level, _service);
    FSBase::OnViewProvided();
}

// Only "close" is handled here; every other message goes on to the base class.
FSSquadMemberPopup::ProcessResult FSSquadMemberPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    constexpr const char* k_close = "close";
    if (message.AsString() != k_close) return FSBase::ProcessMessage(message);
    _stack->Pop();
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Mirel::Game::Squads
