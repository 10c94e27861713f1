#include "game/screens/gear/GearSlotDisplays.h"

#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/gear/GearService.h"
#include "game/screens/widgets/GearItemDisplay.h"

namespace Veskar::Mirel::Game {

void GearSlotDisplay::SetEmpty() {
    _gearItemDisplay->GetObject().SetActive(false);
}

void GearSlotDisplay::ShowTile(const GearPiece& piece, std::string inputName) {
    _gearItemDisplay->Initialise(piece, *_gearService->GetGearGlobalData().GetQualityDisplayData(piece.State->Quality),
                                 std::move(inputName), _gearService->CanLevelUpGear(*piece.State, *piece.Data),
                                 DisplayOnly::No);
    _gearItemDisplay->GetObject().SetActive(true);
}

void GearEquipmentSlotDisplay::Initialise(GearService& gearService) {
    _gearService = &gearService;
    gearService.OnGearInventoryChanged.Subscribe(&_listener.emplace(), [this] { Refresh(); });
    Refresh();
}

void GearEquipmentSlotDisplay::Refresh() {
    const GearPiece worn = _gearService->GetEquippedGear(_gearPieceType);
    worn ? SetGearItem(worn) : SetEmpty();
}

void GearEquipmentSlotDisplay::SetGearItem(const GearPiece& piece) {
    ShowTile(piece, Format("{0}{1}", k_unequip, EnumName(_gearPieceType)));
}

void GearMergeSlotDisplay::SetGearItem(const GearPiece& piece, std::size_t index) {
    ShowTile(piece, Format("{0}{1}", k_deselectGear, index));
}

}  // namespace Veskar::Mirel::Game
