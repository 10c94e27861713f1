/*
 * Runs an objective's course as coroutines: activation, idling and fight, then a win, a failure or
 * a removal, each ending in the destruction of the object. `Configure` collects the animated units
 * and `Initialise` gives the place and the view before the start. `OnUpdate` passes progress to
 * the scenery and, once activation has obtained a panel number, the tally to the HUD.
 */
#include "game/arena/objectives/DefaultObjective.h"

#include "game/arena/cutscenes/CutsceneMono.h"
#include "game/arena/cutscenes/ObjectiveAnimationSequence.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/common/utils/CoroutineExtensions.h"

namespace Veskar::Mirel::Game::Components::Objectives {

void DefaultObjective::Configure(const ObjectiveData& data) {
    Set(data.BaseIndicatorIcon);
    // The asset's own name stands in for an empty objective name.
    _objectiveName = data.ObjectiveName.empty() ? data.Name() : data.ObjectiveName;
    _objectiveTotalDuration = data.Duration;
    _objectiveUnitsWithAnimator = Collect<ObjectiveUnitWithAnimator>();
    _objectiveUnitsWithAnimatorWithUpdate = Collect<ObjectiveUnitWithAnimatorWithUpdate>();
}

void DefaultObjective::Initialise(ObjectiveProgressView* view, Vector3 position, IPoolingService&) {
    _objectiveProgressView = view;
    _isPlaced = true;
    GetTransform().SetPosition(position);
    if (auto* sequence = GetComponent<ObjectiveAnimationSequence>()) sequence->Play(SpawnState);
}

void DefaultObjective::DoComplete() {
    OnUpdate(_timer);  // the last blow has fallen since the last report
    Begin(EndRoutine(WinState, &ObjectiveUnitWithAnimator::DoComplete));
}

void DefaultObjective::DoFail() {
    // Runs at once, ahead of the routine. `DoComplete` has no such call, so a kind that must stop
    // its fight on a win does that itself.
    AbandonFight();
    Begin(EndRoutine(FailureState, &ObjectiveUnitWithAnimator::DoFail));
}

void DefaultObjective::DoRemove() {
    // One that has no place yet still lies where it was built, and must not be seen leaving from there.
    if (!_isPlaced) return GetObject().Destroy();
    Begin(RemovalRoutine());
}

void DefaultObjective::OnUpdate(float timer) {
    _timer = timer;
    for (const auto& unit : _objectiveUnitsWithAnimatorWithUpdate)
        if (unit) unit->DoUpdate(Progress());

    if (!_panelNumber || !_objectiveProgressView) return;
    const auto [shown, total] = GetTally();
    _objectiveProgressView->DoUpdate(
        *_panelNumber, {.Time = timer, .Duration = _objectiveTotalDuration, .Current = total - shown, .Total = total});
}

void DefaultObjective::Begin(Routine course) {
    // This ends side routines of the component too, so a kind that runs one has to start it after
    // `Begin`.
    StopRoutines();
    StartRoutine(std::move(course));
}

Routine DefaultObjective::ActivationRoutine(bool waitForCompletion) {
    if (_objectiveProgressView) _panelNumber = _objectiveProgressView->Initialise(_objectiveName);
    co_yield Wait::EndOfFrame();
    co_yield Wait::EndOfFrame();

    // The animation and the cutscene run side by side, and the longer one decides when the course
    // goes on.
    co_yield Mirel::Utils::CoroutineExtensions::WaitAll(*this, Play(ActivationState, true), PlayCutscene());

    for (const auto& unit : _objectiveUnitsWithAnimator)
        if (unit) unit->DoStart();
    // With false the fight begins while the idle animation is under way; with true it waits for
    // its end.
    co_yield Play(IdleState, waitForCompletion);
    BeginFight();
}

// `state` is kept as a pointer across the waits, so its text must outlive the routine, as the
// string constants do. `tell` picks the call for the units.
Routine DefaultObjective::EndRoutine(const char* state, void (ObjectiveUnitWithAnimator::*tell)() const) {
    co_yield Play(state, true);

    for (const auto& unit : _objectiveUnitsWithAnimator) {
        if (!unit) continue;
        unit->Detach();
        (*unit.*tell)();
    }
    // The kind's last chance to let go of things outside the tree, while the object still exists.
    OnFinalising();
    if (_panelNumber && _objectiveProgressView) _objectiveProgressView->OnCompleted(*_panelNumber);
    GetObject().Destroy();
}

Routine DefaultObjective::RemovalRoutine() {
    co_yield Play(RemovalState, true);
    GetObject().Destroy();
}

Routine DefaultObjective::PlayCutscene() const {
    if (auto* cutscene = GetObject().GetComponentInChildren<ObjectiveCutsceneMono>())
        co_yield cutscene->DoCutsceneCoroutine();
}

Routine DefaultObjective::Play(const char* state, bool waitForCompletion) const {
    if (auto* sequence = GetComponent<ObjectiveAnimationSequence>()) co_yield sequence->Play(state, waitForCompletion);
}

}  // namespace Veskar::Mirel::Game::Components::Objectives
