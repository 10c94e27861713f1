/*
 * Takes a pick-up through one use after another. Acquire clears what the last use left behind,
 * Enter lists it in a registry, and Collect notifies the observers, returns it and then runs the
 * provider's effect. OnReturning takes it off the registry again, whether it was collected or not.
 */
#include "game/combat/drops/CollectableController.h"

#include "engine/physics/Collider.h"
#include "game/combat/drops/DropRevealAnimationController.h"

namespace Veskar::Mirel::Game {

void CollectableController::Initialise(std::shared_ptr<ICollectableProvider> provider,
                                       DropRevealAnimationController& reveal) {
    _collectableProvider = std::move(provider);
    _reveal = reveal;
    _collider = GetComponent<Collider>();
}

void CollectableController::Acquire() {
    _isBeingCollected = false;
    _isFound = false;
    // Collect leaves the collider off, and without this a reused pick-up could not be found.
    SetColliderEnabled(true);
    DroppableController::Acquire();
}

void CollectableController::Enter(CollectablesContainerData& registry) {
    _registry = &registry;
    registry.Add(this);
}

void CollectableController::Collect() {
    // One that is already back in its pool must not give its effect twice.
    if (IsFree()) return;
    SetColliderEnabled(false);
    _collectObservable.Notify();
    Return();
    if (_collectableProvider) _collectableProvider->Collect();
}

void CollectableController::OnReturning() {
    // The pointer is cleared before the removal, so that one entry is matched by one removal.
    if (_registry) std::exchange(_registry, nullptr)->Remove(this);
    if (_reveal) _reveal->SetEnabled(false);
    DroppableController::OnReturning();
}

const CollectData* CollectableController::GetCollectData() const {
    return _collectableProvider ? &_collectableProvider->GetCollectData() : nullptr;
}

void CollectableController::SetColliderEnabled(bool isEnabled) {
    if (_collider) _collider->SetEnabled(isEnabled);
}

void CollectableController::Stop() {
    if (_reveal) _reveal->Stop();
}

}  // namespace Veskar::Mirel::Game
