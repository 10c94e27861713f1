/*
 * Shows the troopers on offer as cards, each made from the preset of its trooper's class, and the
 * present squad in the loadout cells. The two are set up independently.
 */
#include "game/screens/choices/FMSquadSelectPopup.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/reflect/Enums.h"
#include "framework/logging/LogUtils.h"
#include "game/arena/squad/SquadService.h"

namespace Veskar::Mirel::Game::Squads {

std::shared_ptr<Framework::Flow::IFlowView> FMSquadSelectPopup::GetFlowView() {
    return GetOrMakeView<FVSquadSelectPopup>(*this);
}

void FVSquadSelectPopup::SetupSquadSelection(const std::vector<TrooperData*>& offer) {
    _popup->Cards->DestroySpawnedButtons();
    for (const TrooperData* kind : offer) _popup->Cards->Add(PresetFor(kind->SquadClassType)).Setup(*kind);
}

void FVSquadSelectPopup::SetupSquadLoadout(const SquadService& squad) {
    const auto& cells = _popup->SquadLoadoutDisplays;
    // A squad that cannot be shown in the cells is only logged, with both counts, and the popup
    // carries on.
    if (TryShowSquad(cells, squad)) return;
    Framework::Logging::LogUtils::ErrorLog(
        Format("[Squad Selector] There are more troopers{0} than available squad loadout slots.{1}",
               squad.StandingTroopers().size(), cells.size()));
}

const SquadButtonDisplay& FVSquadSelectPopup::PresetFor(SquadClassType squadType) const {
    // The first entry of a class wins if it is listed twice. An entry whose preset is not set
    // throws just as a missing one does.
    const auto entry = std::ranges::find(_popup->SquadPresets, squadType, &SquadClassTypePreset::SquadType);
    if (entry == _popup->SquadPresets.end() || !entry->Preset)
        throw ArgumentOutOfRangeError("squadType", Format("{0} has no preset.", EnumName(squadType)));
    return *entry->Preset;
}

}  // namespace Veskar::Mirel::Game::Squads
