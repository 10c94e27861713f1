#include "game/screens/gear/FSMergeScreen.h"

#include <utility>

#include "engine/base/Clock.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/economy/events/GameEvents.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/economy/shop/PayoutModels.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/screens/gear/FMMergeScreen.h"
#include "game/screens/gear/GearSlotDisplays.h"
#include "game/screens/gear/SaveGear.h"
#include "game/screens/gear/TileMessages.h"
#include "game/screens/popups/RewardPopup.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Reports = Veskar::Game::Services::Analytics;

constexpr float k_mergeAnimationTime = 1.5f;

std::vector<Reports::MergedGearPiece> ReportOf(const std::vector<GearPiece>& pieces) {
    std::vector<Reports::MergedGearPiece> report;
    for (const auto& [state, data] : pieces)
        report.push_back({std::string(EnumName(data->GearType)), state->Quality, state->Level, data->GearName});
    return report;
}

Shop::PayoutList PayoutsOf(const std::vector<GearPiece>& pieces) {
    Shop::PayoutList payouts;
    for (const auto& [state, data] : pieces)
        payouts.push_back(std::make_shared<Shop::GearPayoutModel>(data->GearId, state->Quality, state->Level));
    return payouts;
}

}  // namespace

FSMergeScreen::FSMergeScreen(const MainMenuSceneServices& services,
                             Game::MainSceneCameraController& mainSceneCameraController)
    : FSMenuScreen(MenuScreen::Merge, services, mainSceneCameraController),
      _gearMergeProvider(services.GearService.GetGearMergeProvider()) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMMergeScreen>>();
}

void FSMergeScreen::OnViewProvided() {
    _fvView = ViewAs<FVMergeScreen>();
    _fvView->Setup(Services.GearService);
    ShowMergeableGear();  // or the screen would fade in as the last visit left it
    FSMenuScreen::OnViewProvided();
}

void FSMergeScreen::StateEntry_Active() {
    ShowMergeableGear();
    RefreshBadges();
    FSMenuScreen::StateEntry_Active();
}

void FSMergeScreen::StateUpdate_Active() {
    if (!IsPlayingMerge()) return FSMenuScreen::StateUpdate_Active();  // which is what hears messages

    _mergeWaitSeconds -= Clock::FrameTime();
    if (_mergeWaitSeconds <= 0) ShowResults();
}

void FSMergeScreen::StateExit_Active() {
    _gearMergeProvider.DeselectAllForMerge();
    FSMenuScreen::StateExit_Active();
}

FSMergeScreen::ProcessResult FSMergeScreen::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    const std::string text = message.AsString();
    if (const auto place = TilePlaceIn(text, FVMergeScreen::k_selectGear)) {
        Select(*place);
        return ProcessResult::OK_Actioned;
    }
    if (const auto slot = TilePlaceIn(text, GearMergeSlotDisplay::k_deselectGear)) {
        Deselect(*slot);
        return ProcessResult::OK_Actioned;
    }

    if (text == "Arena" || text == "Shop") {
        SaveGear(Services.GearService, Services.GameAccountService);
        TryFollowTab(message);
    } else if (text == "Equip") {
        GoTo(MenuScreen::Gear);
    } else if (text == FVMergeScreen::k_mergeSelected) {
        MergeSelected();
    } else if (text == FVMergeScreen::k_mergeAll) {
        MergeAll();
    } else {
        return FSMenuScreen::ProcessMessage(message);
    }
    return ProcessResult::OK_ActionedExclusive;
}

void FSMergeScreen::ShowMergeableGear() {
    _currentGearPiecesDisplay = _gearMergeProvider.GetMergeableGear(GearPieceType::None);
    _fvView->ShowGearPieces(_currentGearPiecesDisplay);
    _fvView->ShowSelectedPieces(_gearMergeProvider.GetPiecesSelectedForMerge());
    _fvView->RefreshMergeButtons();
}

void FSMergeScreen::Select(int placeInList) {
    if (_gearMergeProvider.GetPiecesSelectedForMerge().size() >= IGearMergeProvider::k_mergeRequiredCount) return;

    _fvView->PlaySelectItemAnimation();
    _gearMergeProvider.SelectGearForMerge(_currentGearPiecesDisplay.at(placeInList));
    ShowMergeableGear();
}

void FSMergeScreen::Deselect(int slot) {
    _gearMergeProvider.DeselectGearForMerge(slot);
    if (!_gearMergeProvider.HasSelectedForMerge()) _fvView->PlayDeselectAllAnimations();
    ShowMergeableGear();
}

void FSMergeScreen::MergeSelected() {
    // The button was lit when it was pressed, but another press of that frame may have taken a piece out.
    if (!_gearMergeProvider.IsMergeSelectionValid()) return;

    const Pieces usedUp = _gearMergeProvider.GetPiecesSelectedForMerge();
    OnMerged("merge_selected", usedUp, {_gearMergeProvider.MergeSelectedGear()});
    _fvView->PlayMergeSelectedAnimation();
}

void FSMergeScreen::MergeAll() {
    Pieces usedUp;
    Pieces results = _gearMergeProvider.MergeAllGear(usedUp);
    if (results.empty()) return;

    OnMerged("merge_all", usedUp, std::move(results));
    _fvView->PlayMergeAllAnimation();
}

void FSMergeScreen::OnMerged(const char* context, const Pieces& usedUp, Pieces results) {
    Services.AnalyticsService.SendEvent(Reports::GearMergedEvent({context, ReportOf(usedUp), ReportOf(results)}));
    SaveGear(Services.GearService, Services.GameAccountService);
    _mergeResults = std::move(results);
    _mergeWaitSeconds = k_mergeAnimationTime;
}

void FSMergeScreen::ShowResults() {
    _gearMergeProvider.DeselectAllForMerge();
    ShowMergeableGear();
    _fvView->PlayDeselectAllAnimations();
    _stack->Push(std::make_shared<FSRewardPopup>(Services.GearService, PayoutsOf(std::exchange(_mergeResults, {})),
                                                 Services.CollectionParticleHandler));
}

}  // namespace Veskar::Mirel::Game
