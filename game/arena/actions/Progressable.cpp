/*
 * Runs a timed piece of work on a pooled item. Initialise finds what lasts across uses, Acquire
 * and Setup prepare one use, and Activate starts the Work routine, which writes its share into the
 * lent state, spawns the drops and returns the item. OnReturning only lets go of that state, whose
 * other owner keeps it.
 */
#include "game/arena/actions/Progressable.h"

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/arena/actions/ActionAnimator.h"
#include "game/arena/actions/ActionUIController.h"
#include "game/arena/ground/Slots.h"

namespace Veskar::Mirel::Game::Interactables {
namespace {

constexpr float k_disposeDuration = 0.5f;

}  // namespace

void Progressable::Initialise(const ProgressableData& data, ActionUIController& display, IDropSpawner& dropSpawner) {
    _data = &data;
    _actionUIProvider = display;
    _dropSpawner = &dropSpawner;
    _actionsContainerData = Assets::Load<ActionsContainerData>(ActionsContainerData::ResourcePath);
    _transformSlot = GetObject().GetComponentInChildren<TransformSlot>();
    // Without a graph an animator does nothing, which suits a template that has none.
    _animator = GetObject().GetOrAddComponent<Animator>();
    _animator->SetKeepsStateWhenHidden(true);
}

void Progressable::Acquire() {
    PoolItem::Acquire();
    if (_actionsContainerData) _actionsContainerData->Add(this);
    for (AnimatorId leftOver : {ActionAnimator::IsActivated, ActionAnimator::IsDisposed})
        _animator->ResetTrigger(leftOver);
    _animator->Play(ActionAnimator::Spawn);
}

void Progressable::Setup(const std::shared_ptr<IActionState>& state, Vector3 position) {
    // A state of another kind becomes null here, which makes Activate do nothing and GetProgress
    // give 0.
    _state = std::dynamic_pointer_cast<ProgressableState>(state);
    GetTransform().SetPosition(position);
    _actionUIProvider->Activate();
}

void Progressable::Activate() {
    // Once the work is complete a further Activate must not get through, or it would stop the
    // routine that has yet to return the item.
    if (!_state || IsCompleted()) return;

    _isStarted = true;
    _animator->SetTrigger(ActionAnimator::IsActivated);
    // A second Activate during the work starts it over; without the stop, two routines would write
    // the same progress and both spawn drops.
    StopRoutines();
    StartRoutine(Work());
}

void Progressable::OnReturning() {
    _isStarted = false;
    _state = nullptr;
    _actionUIProvider->Deactivate();
    if (_actionsContainerData) _actionsContainerData->Remove(this);
}

Routine Progressable::Work() {
    const float duration = GetData().Duration;
    // With a duration of 2 and frames of 0.5 the shares are 0, 0.25, 0.5 and 0.75. A duration of 0
    // skips the loop, and with it the division.
    for (float worked = 0; worked < duration; worked += Clock::FrameTime()) {
        _state->Progression = worked / duration;
        co_yield Wait::NextFrame();
    }
    // The loop ends before it writes a full share, and IsCompleted needs 1. No wait separates this
    // from the drops, so the item is used up and pays out in the same frame.
    _state->Progression = 1;

    SpawnDrops();
    _animator->SetTrigger(ActionAnimator::IsDisposed);
    co_yield Wait::Seconds(k_disposeDuration);
    Return();
}

void Progressable::SpawnDrops() {
    const auto& [drops, minDistance, maxDistance] = GetData().DropData;
    for (DropData* drop : drops)
        _dropSpawner->Spawn(drop, IDropSpawner::PlaceAround(GetTransform().Position(), minDistance, maxDistance));
}

}  // namespace Veskar::Mirel::Game::Interactables
