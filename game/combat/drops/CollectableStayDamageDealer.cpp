/*
 * Marks drops as they are entered and returns them in batches from the fixed update, which alone
 * advances both timers.
 */
#include "game/combat/drops/CollectableStayDamageDealer.h"

#include "game/combat/drops/CollectableController.h"

namespace Veskar::Mirel::Game {

void CollectableStayDamageDealer::OnEnter(Collider& other) {
    if (IsMatching(other) || _totalTimer > _duration || _random.NextDouble() > _probability.GetValue()) return;
    // The mark holds for this use, not for a later one of the same pooled object.
    if (auto* drop = other.GetComponent<CollectableController>())
        _collectableControllers.emplace_back(drop, drop->ThisUse());
}

void CollectableStayDamageDealer::OnFixedUpdate(float deltaTime) {
    _totalTimer += deltaTime;
    // With steps of 0.25, a delay of 0.5 and a duration of 1.25, batches go at 0.5 and 1.0; later
    // marks lapse.
    if (_totalTimer > _duration) return;
    _timer += deltaTime;
    if (_timer < _delay) return;

    _timer = 0;
    for (const Ref<CollectableController>& drop : _collectableControllers)
        if (drop && !drop->IsBeingCollected()) drop->Return();
    _collectableControllers.clear();
}

void CollectableStayDamageDealer::Reset() {
    _timer = 0;
    _totalTimer = 0;
    _collectableControllers.clear();
}

}  // namespace Veskar::Mirel::Game
