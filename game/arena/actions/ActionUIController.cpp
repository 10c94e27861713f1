/*
 * Chooses between an icon over the action and a progress ring on it. Activate starts the tracking
 * of the icon and sets the first state; from then on OnFrame compares the state with what DueState
 * derives from the action and the squad, and SetState applies a change to both displays.
 * Deactivate ends this until the next Activate.
 */
#include "game/arena/actions/ActionUIController.h"

#include "engine/scene/SceneObject.h"
#include "game/arena/actions/ActionDisplays.h"
#include "game/arena/actions/ActionItem.h"

namespace Veskar::Mirel::Game::Interactables {
namespace {

constexpr Vector3 k_Offset{0, 10, 0};

}

void ActionUIController::Initialise(ActionItem& action, float uiActivationDistance, const ISquadRoster* squadService,
                                    IIndicatorService* indicatorService) {
    _action = action;
    _actionDisplay = GetObject().GetComponentInChildren<ActionDisplay>(Include::Inactive);
    _uiActivationDistance = uiActivationDistance;
    _squadService = squadService;
    _indicatorService = indicatorService;
}

void ActionUIController::Activate() {
    // A repeated Activate keeps the indicator it has instead of tracking the same action twice.
    if (_indicatorService && !_actionItemIndicator) {
        _actionItemIndicator =
            _indicatorService->TrackIndicator<ActionItemIndicator>(*_action, k_Offset, false, _uiActivationDistance);
    }
    SetState(DueState());
}

void ActionUIController::Deactivate() {
    // An indicator can only have come from the service, so the service needs no null check of its
    // own here.
    if (_actionItemIndicator) _indicatorService->UntrackIndicator(*_action);
    _actionItemIndicator = nullptr;
    _actionUIState = ActionUIState::None;
}

void ActionUIController::OnFrame() {
    if (_actionUIState == ActionUIState::None) return;
    if (const ActionUIState due = DueState(); due != _actionUIState) SetState(due);
    if (_actionUIState != ActionUIState::Progress) return;

    // The ring shows what is left: a progress of 0.25 gives 0.75, an arc of 270 degrees.
    if (_actionDisplay) _actionDisplay->DoUpdate(1 - _action->GetProgress());
    // An indicator can only be disabled while it shows, and the hero may come near after the work has begun.
    if (_actionItemIndicator) _actionItemIndicator->SetEnabled(false);
}

ActionUIState ActionUIController::DueState() const {
    // Work in hand outranks the squad, so a change of squad does not bring the icon back while the
    // action is started.
    if (_action->IsStarted()) return ActionUIState::Progress;

    const TrooperData* trooper = _action->SupportedTrooper();
    const bool isInSquad = trooper && _squadService && _squadService->Contains(*trooper);
    return isInSquad ? ActionUIState::Available : ActionUIState::Unavailable;
}

void ActionUIController::SetState(ActionUIState state) {
    _actionUIState = state;
    if (_actionDisplay) _actionDisplay->GetObject().SetActive(state == ActionUIState::Progress);
    if (!_actionItemIndicator) return;

    _actionItemIndicator->SetEnabled(state != ActionUIState::Progress);
    _actionItemIndicator->SetLocked(state == ActionUIState::Unavailable);
}

}  // namespace Veskar::Mirel::Game::Interactables
