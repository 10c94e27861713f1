#include "game/screens/widgets/GearInventoryDisplay.h"

#include "engine/base/Format.h"
#include "engine/scene/Copy.h"
#include "game/economy/gear/GearService.h"

namespace Veskar::Mirel::Game {

void GearInventoryDisplay::ShowGearPieces(const std::vector<GearPiece>& gearPieces, DisplayOnly displayOnlyMode,
                                          std::string_view inputAction) {
    while (_gearItemDisplays.size() < gearPieces.size())
        _gearItemDisplays.emplace_back(Instantiate(*_gearItemDisplayTemplate, _inventoryRoot.Get()));

    const IGearMergeProvider& merge = _gearService->GetGearMergeProvider();
    for (std::size_t place = 0; place < _gearItemDisplays.size(); ++place) {
        GearItemDisplay& tile = *_gearItemDisplays[place];
        tile.GetObject().SetActive(place < gearPieces.size());
        if (place >= gearPieces.size()) continue;

        const GearPiece& piece = gearPieces[place];
        tile.Initialise(piece, *_gearService->GetGearGlobalData().GetQualityDisplayData(piece.State->Quality),
                        Format("{0}{1}", inputAction, place), _gearService->CanLevelUpGear(*piece.State, *piece.Data),
                        displayOnlyMode);
        tile.SetSelected(merge.IsGearSelectedForMerge(piece));
        tile.SetLock(merge.IsGearBlockedForMerge(piece));
    }
}

}  // namespace Veskar::Mirel::Game
