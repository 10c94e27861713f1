#include "game/screens/gear/FSGearScreen.h"

#include "framework/flow/views/ViewProviders.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/screens/gear/FMGearScreen.h"
#include "game/screens/gear/FSGearItemPopup.h"
#include "game/screens/gear/GearSlotDisplays.h"
#include "game/screens/gear/SaveGear.h"
#include "game/screens/gear/TileMessages.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_merge = "Merge";

}  // namespace

FSGearScreen::FSGearScreen(const MainMenuSceneServices& services,
                           Game::MainSceneCameraController& mainSceneCameraController)
    : FSMenuScreen(MenuScreen::Gear, services, mainSceneCameraController) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMGearScreen>>();
}

void FSGearScreen::OnViewProvided() {
    ViewAs<FVGearScreen>()->Setup(Services.GearService, *Services.GameTransitionData.PlayerData);
    ShowUnequippedGear();
    FSMenuScreen::OnViewProvided();
}

void FSGearScreen::StateEntry_Active() {
    ShowUnequippedGear();
    RefreshBadges();
    FSMenuScreen::StateEntry_Active();
}

void FSGearScreen::StateExit_Detaching() {
    SaveGear(Services.GearService, Services.GameAccountService);
    FSMenuScreen::StateExit_Detaching();
}

void FSGearScreen::ShowUnequippedGear() {
    _currentGearPiecesDisplay = Services.GearService.GetAllUnEquippedGear();
    ViewAs<FVGearScreen>()->ShowGearPieces(_currentGearPiecesDisplay);
}

FSGearScreen::ProcessResult FSGearScreen::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (TryFollowTab(message)) return ProcessResult::OK_ActionedExclusive;

    const std::string text = message.AsString();
    if (text == k_merge) {
        GoTo(MenuScreen::Merge);
    } else if (text == k_energy) {
        ShowEnergyPopup();
    } else if (const GearPiece piece = PieceOf(text)) {
        _stack->Push(std::make_shared<FSGearItemPopup>(Services.GearService, piece, Services.GameAccountService));
    } else {
        return FSMenuScreen::ProcessMessage(message);
    }
    return ProcessResult::OK_ActionedExclusive;
}

GearPiece FSGearScreen::PieceOf(std::string_view message) const {
    if (const auto place = TilePlaceIn(message, FVGearScreen::k_equip)) return _currentGearPiecesDisplay.at(*place);

    constexpr std::string_view unequip = GearEquipmentSlotDisplay::k_unequip;
    if (!message.starts_with(unequip)) return {};
    const auto slot = ParseEnum<GearPieceType>(message.substr(unequip.size()));
    return Services.GearService.GetEquippedGear(slot.value_or(GearPieceType::Weapon));
}

}  // namespace Veskar::Mirel::Game
