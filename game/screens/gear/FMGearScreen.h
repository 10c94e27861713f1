#pragma once

// The widgets of the gear screen, and the view that fills them.

#include <vector>

#include "game/economy/gear/GearPiece.h"
#include "game/screens/menu/FMMenuScreen.h"

namespace Orvane {
class Label;
}

namespace Veskar::Mirel::Game {

class GearEquipmentSlotDisplay;
class GearInventoryDisplay;
class GearService;
class PlayerData;

class FMGearScreen final : public FMMenuScreen {
public:
    std::vector<Ref<GearEquipmentSlotDisplay>> GearEquipmentSlotDisplays;
    Ref<Game::GearInventoryDisplay> GearInventoryDisplay;
    Ref<Label> AttackStatText;
    Ref<Label> HealthStatText;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMGearScreen, (FMMenuScreen), GearEquipmentSlotDisplays, GearInventoryDisplay, AttackStatText,
                   HealthStatText)
};

class FVGearScreen final : public FVMenuScreen {
public:
    /// A tile of the list sends this and its place there.
    static constexpr std::string_view k_equip = "equip";

    explicit FVGearScreen(FMGearScreen& screen) : FVMenuScreen(screen), _fmGearScreen(screen) {}

    void Setup(GearService& gearService, const PlayerData& playerData);
    /// Lists these pieces, and brings the slots and the hero's numbers up to date.
    void ShowGearPieces(const std::vector<GearPiece>& gearPieces);

private:
    void RefreshStatValues();

    Ref<FMGearScreen> _fmGearScreen;
    const PlayerData* _playerData = nullptr;
};

}  // namespace Veskar::Mirel::Game
