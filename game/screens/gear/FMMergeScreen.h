#pragma once

// The widgets of the merge screen, and the view that fills and moves them.

#include <vector>

#include "game/economy/gear/GearPiece.h"
#include "game/screens/menu/FMMenuScreen.h"

namespace Orvane {
class Animator;
}
namespace Veskar::Framework::Flow {
class FIButton;
}

namespace Veskar::Mirel::Game {

class GearInventoryDisplay;
class GearMergeSlotDisplay;
class GearMergeTargetDisplay;
class GearService;
struct IGearMergeProvider;

class FMMergeScreen final : public FMMenuScreen {
public:
    std::vector<Ref<GearMergeSlotDisplay>> GearMergeSlotDisplays;
    Ref<Game::GearInventoryDisplay> GearInventoryDisplay;
    Ref<SceneObject> EmptyNote;  ///< on the bare list
    Ref<Framework::Flow::FIButton> MergeSelection;
    Ref<Framework::Flow::FIButton> MergeAll;
    Ref<GearMergeTargetDisplay> MergeTargetItemDisplay;
    Ref<Animator> GateAnimator;      ///< the hatch and its wheel
    Ref<Animator> LoadOutAnimator;   ///< the tiles in the slots
    Ref<Animator> EquippedAnimator;  ///< the ropes

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMMergeScreen, (FMMenuScreen), GearMergeSlotDisplays, GearInventoryDisplay, EmptyNote,
                   MergeSelection, MergeAll, MergeTargetItemDisplay, GateAnimator, LoadOutAnimator, EquippedAnimator)
};

class FVMergeScreen final : public FVMenuScreen {
public:
    // Messages of the screen, and also parameters of its animators.
    static constexpr const char* k_selectGear = "selectGear";
    static constexpr const char* k_mergeSelected = "mergeSelected";
    static constexpr const char* k_mergeAll = "mergeAll";

    explicit FVMergeScreen(FMMergeScreen& screen) : FVMenuScreen(screen), _fmMergeScreen(screen) {}

    void Setup(GearService& gearService);
    void ShowGearPieces(const std::vector<GearPiece>& gearPieces);
    void ShowSelectedPieces(const std::vector<GearPiece>& gearPieces);
    void RefreshMergeButtons();

    void PlaySelectItemAnimation();
    void PlayDeselectAllAnimations();
    void PlayMergeSelectedAnimation();
    void PlayMergeAllAnimation();

private:
    void SetMergeReadyAnimation(bool isValid);

    Ref<FMMergeScreen> _fmMergeScreen;
    const IGearMergeProvider* _gearMergeProvider = nullptr;
};

}  // namespace Veskar::Mirel::Game
