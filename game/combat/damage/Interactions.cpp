/*
 * Passes contacts and physics steps on to registered handlers, and switches the controller off
 * while none of them needs steps. Ignored objects are filtered out first, so they neither reach a
 * handler nor wake the controller. Sleep is decided after each step and ended by the next entry.
 */
#include "game/combat/damage/Interactions.h"

#include <algorithm>

namespace Veskar::Mirel::Game::Interactions {
namespace {

template <class Element>
void AddOnce(std::vector<Element>& list, Element element) {
    if (std::ranges::find(list, element) == list.end()) list.push_back(std::move(element));
}

}  // namespace

void InteractionIgnorer::RegisterIgnore(const SceneObject& object) {
    AddOnce(_ignoredReceivers, object.GetIdentity());
}

bool InteractionIgnorer::IsIgnored(const SceneObject& object) const {
    return !IsEmpty() && std::ranges::find(_ignoredReceivers, object.GetIdentity()) != _ignoredReceivers.end();
}

void InteractionController::RegisterEnter(std::shared_ptr<ITriggerEnter> handler) {
    AddOnce(_enterTriggers, std::move(handler));
}

void InteractionController::RegisterExit(std::shared_ptr<ITriggerExit> handler) {
    AddOnce(_exitTriggers, std::move(handler));
}

void InteractionController::RegisterFixedUpdate(std::shared_ptr<IFixedUpdateable> handler) {
    AddOnce(_fixedUpdates, std::move(handler));
    // The controller may have been disabled for want of handlers, and the new one needs at least
    // one step before it can be judged able to sleep.
    SetEnabled(true);
}

void InteractionController::RegisterIgnore(const Collider* collider) {
    if (collider) _interactionIgnorer.RegisterIgnore(collider->GetObject());
}

void InteractionController::OnPhysicsStep() {
    // Indexed, here and in the loops below, because a handler may register another and make the
    // vector reallocate.
    for (std::size_t index = 0; index < _fixedUpdates.size(); ++index) _fixedUpdates[index]->OnFixedUpdate();
    _isAsleep = std::ranges::all_of(_fixedUpdates, &IFixedUpdateable::CanSleep);
    if (_isAsleep) SetEnabled(false);
}

void InteractionController::HandleEnter(Collider& other) {
    if (_interactionIgnorer.IsIgnored(other.GetObject())) return;
    // Enabled again only if it had put itself to sleep; a controller disabled for another reason
    // stays so.
    if (std::exchange(_isAsleep, false)) SetEnabled(true);
    for (std::size_t index = 0; index < _enterTriggers.size(); ++index) _enterTriggers[index]->OnEnter(other);
}

void InteractionController::HandleExit(Collider& other) {
    if (_interactionIgnorer.IsIgnored(other.GetObject())) return;
    for (std::size_t index = 0; index < _exitTriggers.size(); ++index) _exitTriggers[index]->OnExit(other);
}

}  // namespace Veskar::Mirel::Game::Interactions
