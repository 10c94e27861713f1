#include "game/screens/gear/FSGearItemPopup.h"

#include "framework/flow/views/ViewProviders.h"
#include "game/economy/account/ActiveAccountService.h"
#include "game/economy/gear/GearService.h"
#include "game/screens/gear/FMGearItemPopup.h"
#include "game/screens/gear/SaveGear.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_equip = "equip";
constexpr const char* k_unequip = "unequip";
constexpr const char* k_upgrade = "upgrade";
constexpr const char* k_maxUpgrade = "maxUpgrade";
constexpr const char* k_enableMerge = "enableMerge";
constexpr const char* k_disableMerge = "disableMerge";
constexpr const char* k_close = "close";

}  // namespace

FSGearItemPopup::FSGearItemPopup(GearService& gearService, GearPiece piece, ActiveAccountService& gameAccountService)
    : _gearService(gearService), _piece(std::move(piece)), _gameAccountService(gameAccountService) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMGearItemPopup>>();
}

void FSGearItemPopup::OnViewProvided() {
    _fvView = ViewAs<FVGearItemPopup>();
    _fvView->Setup(_piece, _gearService.GetGearGlobalData(), *_gameAccountService.Inventory());
    _piece.State->HasSeenDisplay = true;
    FSBase::OnViewProvided();
}

void FSGearItemPopup::StateEntry_Attaching() {
    SetButtonStatus();
    FSBase::StateEntry_Attaching();
}

void FSGearItemPopup::StateExit_Detaching() {
    SaveGear(_gearService, _gameAccountService);
    FSBase::StateExit_Detaching();
}

FSGearItemPopup::ProcessResult FSGearItemPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    const std::string text = message.AsString();
    if (text == k_equip) {
        _gearService.EquipGear(*_piece.State, true);
        OnWornChanged();
    } else if (text == k_unequip) {
        _gearService.UnEquipGear(_piece.Data->GearType);
        OnWornChanged();
    } else if (text == k_upgrade) {
        if (_gearService.TryLevelUpGearPiece(*_piece.State, *_piece.Data)) OnLevelChanged();
    } else if (text == k_maxUpgrade) {
        _gearService.MaxLevelUpGear(*_piece.State, *_piece.Data);
        OnLevelChanged();
    } else if (text == k_enableMerge || text == k_disableMerge) {
        _gearService.SetGearMergeStatus(*_piece.State, text == k_disableMerge);
        SetButtonStatus();
    } else if (text == k_close) {
        _stack->Pop();
    } else {
        return FSBase::ProcessMessage(message);
    }
    return ProcessResult::OK_ActionedExclusive;
}

void FSGearItemPopup::OnWornChanged() {
    _fvView->PlayWearAnimation();
    SetButtonStatus();
    _stack->Pop();
}

void FSGearItemPopup::OnLevelChanged() {
    SaveGear(_gearService, _gameAccountService);
    _fvView->PlayNewLevelAnimation();
    _fvView->Refresh();
    SetButtonStatus();
}

void FSGearItemPopup::SetButtonStatus() {
    const GearPieceState& state = *_piece.State;
    const bool canLevelUp = _gearService.CanLevelUpGear(state, *_piece.Data);
    _fvView->SetUpgradeButtonStatus(canLevelUp);
    _fvView->SetMaxLevelButtonStatus(canLevelUp);
    _fvView->SetMaxLevelPrice(
        _gearService.PriceUpToLevel(_gearService.HighestAffordableLevel(state, *_piece.Data), state, *_piece.Data));
    _fvView->SetUnEquipButtonStatus(state.IsEquipped);
    _fvView->SetEquipButtonStatus(!state.IsEquipped);
    _fvView->SetMergeButtonStatus(state.DisableMerge);
}

}  // namespace Veskar::Mirel::Game
