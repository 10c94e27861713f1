#include "game/screens/gear/FMGearScreen.h"

#include "engine/ui/Label.h"
#include "game/combat/hero/PlayerData.h"
#include "game/screens/gear/GearSlotDisplays.h"
#include "game/screens/widgets/GearInventoryDisplay.h"

namespace Veskar::Mirel::Game {

std::shared_ptr<Framework::Flow::IFlowView> FMGearScreen::GetFlowView() {
    return GetOrMakeView<FVGearScreen>(*this);
}

void FVGearScreen::Setup(GearService& gearService, const PlayerData& playerData) {
    _playerData = &playerData;
    for (const auto& slot : _fmGearScreen->GearEquipmentSlotDisplays) slot->Initialise(gearService);
    _fmGearScreen->GearInventoryDisplay->Initialise(gearService);
}

void FVGearScreen::ShowGearPieces(const std::vector<GearPiece>& gearPieces) {
    _fmGearScreen->GearInventoryDisplay->ShowGearPieces(gearPieces, DisplayOnly::No, k_equip);
    InitializeInputs();
    for (const auto& slot : _fmGearScreen->GearEquipmentSlotDisplays) slot->Refresh();
    RefreshStatValues();
}

void FVGearScreen::RefreshStatValues() {
    _fmGearScreen->AttackStatText->SetText(std::to_string(RoundToInt(_playerData->BaseDamage.GetValue())));
    _fmGearScreen->HealthStatText->SetText(std::to_string(RoundToInt(_playerData->MaxHealth.GetValue())));
}

}  // namespace Veskar::Mirel::Game
