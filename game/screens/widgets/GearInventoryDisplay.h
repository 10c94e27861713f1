#pragma once

// A list of gear tiles. It makes tiles as it needs them and keeps them, so a long list is dear only the first time. A
// screen that shows another list while it is open has its view collect its inputs again: there may be new tiles.

#include <string_view>
#include <vector>

#include "game/screens/widgets/GearItemDisplay.h"

namespace Veskar::Mirel::Game {

class GearService;

class GearInventoryDisplay final : public Component {
public:
    /// Before anything is shown. The service outlives its use.
    void Initialise(GearService& gearService) { _gearService = &gearService; }
    /// A tile sends the action followed by its place in the list: "equip0", "equip1" and so on.
    void ShowGearPieces(const std::vector<GearPiece>& gearPieces, DisplayOnly displayOnlyMode,
                        std::string_view inputAction);

private:
    GearItemDisplay* _gearItemDisplayTemplate = nullptr;
    Ref<SceneObject> _inventoryRoot;
    std::vector<Ref<GearItemDisplay>> _gearItemDisplays;
    GearService* _gearService = nullptr;

    ORVANE_MEMBERS(GearInventoryDisplay, (), _gearItemDisplayTemplate, _inventoryRoot)
};

}  // namespace Veskar::Mirel::Game
