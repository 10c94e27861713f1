/*
 * Tells observers when a pooled drop is taken out and when it goes back, and finds its icon on
 * demand.
 */
#include "game/combat/drops/DroppableController.h"

#include "engine/render/SpriteRenderer.h"
#include "game/combat/damage/DamageReceiver.h"

namespace Veskar::Mirel::Game {

void DroppableController::Acquire() {
    // The base goes first, so that observers meet an item that is already in use.
    PoolItem::Acquire();
    _spawnObservable.Notify();
}

void DroppableController::OnReturning() {
    _destroyObservable.Notify();
}

void DroppableController::InitialiseDamageReceiver(DamageReceiver& receiver) {
    _damageReceiver = receiver;
}

Sprite* DroppableController::GetIcon() {
    if (_icon) return _icon;
    // Only a sprite that was found is kept; without one, each call searches the children again.
    const auto* renderer = GetObject().GetComponentInChildren<SpriteRenderer>();
    return _icon = renderer ? renderer->Sprite : nullptr;
}

}  // namespace Veskar::Mirel::Game
