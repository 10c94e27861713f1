#include "game/screens/gear/FMMergeScreen.h"

#include "engine/animation/Animator.h"
#include "framework/flow/views/FIButton.h"
#include "game/economy/gear/GearService.h"
#include "game/screens/gear/GearMergeTargetDisplay.h"
#include "game/screens/gear/GearSlotDisplays.h"
#include "game/screens/widgets/GearInventoryDisplay.h"
#include "game/screens/widgets/InteractiveOrGrey.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_mergeReady = "mergeReady";
constexpr const char* k_deselectAll = "deselectAll";
constexpr const char* k_mergeAllClose = "mergeAllClose";

}  // namespace

std::shared_ptr<Framework::Flow::IFlowView> FMMergeScreen::GetFlowView() {
    return GetOrMakeView<FVMergeScreen>(*this);
}

void FVMergeScreen::Setup(GearService& gearService) {
    _gearMergeProvider = &gearService.GetGearMergeProvider();
    for (const auto& slot : _fmMergeScreen->GearMergeSlotDisplays) slot->Initialise(gearService);
    _fmMergeScreen->GearInventoryDisplay->Initialise(gearService);
    _fmMergeScreen->MergeTargetItemDisplay->Initialise(gearService);
}

void FVMergeScreen::ShowGearPieces(const std::vector<GearPiece>& gearPieces) {
    _fmMergeScreen->GearInventoryDisplay->ShowGearPieces(gearPieces, DisplayOnly::No, k_selectGear);
    _fmMergeScreen->EmptyNote->SetActive(gearPieces.empty());
    InitializeInputs();
}

void FVMergeScreen::ShowSelectedPieces(const std::vector<GearPiece>& gearPieces) {
    // The last preview stays, for the hatch to shut on it.
    if (!gearPieces.empty()) {
        _fmMergeScreen->MergeTargetItemDisplay->GetObject().SetActive(true);
        _fmMergeScreen->MergeTargetItemDisplay->SetMergeTargetItem(gearPieces.front());
    }
    const auto& slots = _fmMergeScreen->GearMergeSlotDisplays;
    for (std::size_t index = 0; index < slots.size(); ++index)
        index < gearPieces.size() ? slots[index]->SetGearItem(gearPieces[index], index) : slots[index]->SetEmpty();
}

void FVMergeScreen::RefreshMergeButtons() {
    const bool canMerge = !_gearMergeProvider->GetMergeableGear(GearPieceType::None).empty();
    const bool isValid = _gearMergeProvider->IsMergeSelectionValid();
    _fmMergeScreen->MergeSelection->SetLocalState(InteractiveOrGrey(isValid));
    _fmMergeScreen->MergeAll->SetLocalState(InteractiveOrGrey(canMerge));
    SetMergeReadyAnimation(isValid);
}

void FVMergeScreen::SetMergeReadyAnimation(bool isValid) {
    _fmMergeScreen->EquippedAnimator->SetBool(k_mergeReady, isValid);
}

void FVMergeScreen::PlaySelectItemAnimation() {
    _fmMergeScreen->GateAnimator->SetBool(k_selectGear, true);
    _fmMergeScreen->EquippedAnimator->SetTrigger(k_selectGear);
}

void FVMergeScreen::PlayDeselectAllAnimations() {
    _fmMergeScreen->GateAnimator->SetBool(k_selectGear, false);
    _fmMergeScreen->GateAnimator->SetTrigger(k_deselectAll);
}

void FVMergeScreen::PlayMergeSelectedAnimation() {
    _fmMergeScreen->LoadOutAnimator->SetTrigger(k_mergeSelected);
    _fmMergeScreen->GateAnimator->SetTrigger(k_mergeSelected);
}

void FVMergeScreen::PlayMergeAllAnimation() {
    _fmMergeScreen->GateAnimator->SetBool(k_selectGear, false);
    _fmMergeScreen->GateAnimator->SetTrigger(_gearMergeProvider->HasSelectedForMerge() ? k_mergeAll : k_mergeAllClose);
}

}  // namespace Veskar::Mirel::Game
