#pragma once

// Lists the pieces that can be merged, for the player to pick three alike or to merge them all. A merge is done and
// saved at the press. The screen then plays it for a moment, deaf to all messages, and shows the outcome as a reward.
// Whatever covers or replaces the screen ends the selection.

#include <vector>

#include "game/economy/gear/GearPiece.h"
#include "game/screens/menu/FSMenuScreen.h"

namespace Veskar::Mirel::Game {

class FVMergeScreen;
struct IGearMergeProvider;

class FSMergeScreen final : public FSMenuScreen {
public:
    FSMergeScreen(const MainMenuSceneServices& services, Game::MainSceneCameraController& mainSceneCameraController);

protected:
    void OnViewProvided() override;
    void StateEntry_Active() override;
    void StateUpdate_Active() override;
    void StateExit_Active() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    using Pieces = std::vector<GearPiece>;

    void ShowMergeableGear();

    void Select(int placeInList);
    void Deselect(int slot);
    void MergeSelected();
    void MergeAll();
    void OnMerged(const char* context, const Pieces& usedUp, Pieces results);
    bool IsPlayingMerge() const { return !_mergeResults.empty(); }
    void ShowResults();

    IGearMergeProvider& _gearMergeProvider;
    FVMergeScreen* _fvView = nullptr;
    Pieces _currentGearPiecesDisplay;
    Pieces _mergeResults;  // of the merge that is being played
    float _mergeWaitSeconds = 0;
};

}  // namespace Veskar::Mirel::Game
