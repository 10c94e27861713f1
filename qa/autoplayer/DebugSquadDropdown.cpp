/*
 * Offers the names of the trooper assets found at start, and writes the selected one into a
 * button's input name whenever it is asked to.
 */
#include "qa/autoplayer/DebugSquadDropdown.h"

#include "engine/assets/Assets.h"
#include "game/arena/troopers/TrooperData.h"

namespace Veskar::Mirel::Game {

void DebugSquadDropdown::SelectCurrentOption() {
    if (Dropdown && TargetButton) TargetButton->InputName = Dropdown->SelectedText();
}

void DebugSquadDropdown::OnStart() {
    for (const auto* trooper : Assets::LoadAll<Squads::TrooperData>(k_TroopersDataPath))
        Dropdown->AddOption(trooper->Name());
}

}  // namespace Veskar::Mirel::Game
