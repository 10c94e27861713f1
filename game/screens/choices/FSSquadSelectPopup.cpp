/*
 * Shows the selected troopers above the current squad, and spawns the one whose name comes back as
 * input. Inputs that match no trooper are ignored and leave the popup open.
 */
#include "game/screens/choices/FSSquadSelectPopup.h"

#include <algorithm>

#include "framework/flow/views/ViewProviders.h"
#include "game/arena/squad/SquadService.h"
#include "game/screens/choices/FMSquadSelectPopup.h"

namespace Veskar::Mirel::Game::Squads {

FSSquadSelectPopup::FSSquadSelectPopup(SquadService& squadService, std::vector<TrooperData*> squadSelection,
                                       Services::TimeScaleService& timeScaleService)
    : FSPausingPopup(timeScaleService), _squadService(squadService), _squadSelection(std::move(squadSelection)) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMSquadSelectPopup>>();
}

void FSSquadSelectPopup::Open() {
    auto& view = *ViewAs<FVSquadSelectPopup>();
    view.SetupSquadSelection(_squadSelection);
    view.SetupSquadLoadout(_squadService);
}

void FSSquadSelectPopup::Answer(const std::string& input) {
    const auto chosen = std::ranges::find(_squadSelection, input, &TrooperData::Name);
    if (chosen == _squadSelection.end()) return;
    // The selection holds plain pointers, so the data must outlive the popup. Spawning comes
    // before the card is marked: if it throws, the base closes the popup with nothing marked.
    _squadService.SpawnTrooper(**chosen);
    ViewAs<FVSquadSelectPopup>()->ShowChosen(chosen - _squadSelection.begin());
    Close();
}

}  // namespace Veskar::Mirel::Game::Squads
