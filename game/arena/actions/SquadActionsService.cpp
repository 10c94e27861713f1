/*
 * Matches slots with pooled action items. The first request for a slot picks its action and
 * creates a state, and both stay in a map under the slot's position. RequestSpawn lends that state
 * to an item from the pool; RequestRemove sends the item back but leaves the entry, so the slot
 * later resumes with the same action and state.
 */
#include "game/arena/actions/SquadActionsService.h"

#include "game/arena/actions/Progressable.h"
#include "game/arena/actions/Turret.h"

namespace Veskar::Mirel::Game::Interactables {
namespace {

std::shared_ptr<IActionState> NewStateOf(const ActionData* data) {
    if (IsExactly<TurretData>(data)) return std::make_shared<TurretState>(As<TurretData>(data)->Capacity);
    if (IsExactly<QuarryData>(data) || IsExactly<VinesFlameData>(data)) return std::make_shared<ProgressableState>();
    throw ArgumentOutOfRangeError("data");
}

}  // namespace

SquadActionsService::SquadActionsService(const WeightedActions* actions, IPoolingService& poolingService)
    : _actions(actions), _poolingService(poolingService) {}

void SquadActionsService::RequestSpawn(std::span<const Ref<ActionSlot>> slots) {
    if (!_actions || _actions->Items().empty()) return;

    for (const Ref<ActionSlot>& slot : slots) {
        ActionReference* reference = slot ? FindOrChoose(*slot) : nullptr;
        // A slot whose item still stands is passed over, so repeated requests do not take a second
        // item from the pool.
        if (!reference || reference->Item || reference->State->IsCompleted()) continue;

        auto* item = _poolingService.Get<ActionItem>(reference->Action);
        // The entry keeps its action and state without an item, so the next request tries the pool
        // again.
        if (!item) continue;
        reference->Item = {item, item->ThisUse()};
        item->Setup(reference->State, slot->GetTransform().Position());
    }
}

void SquadActionsService::RequestRemove(std::span<const Ref<ActionSlot>> slots) {
    for (const Ref<ActionSlot>& slot : slots) {
        if (!slot) continue;  // gone with the piece of an objective that carried it
        const auto known = _trooperActions.find(PlaceOf(*slot));
        if (known != _trooperActions.end() && known->second.Item) known->second.Item->Return();
    }
}

// The floats are compared exactly: a slot must come back to the very same position to be known,
// and two slots at one position would share an entry.
SquadActionsService::Place SquadActionsService::PlaceOf(const ActionSlot& slot) {
    const Vector3 position = slot.GetTransform().Position();
    return {position.x, position.y, position.z};
}

SquadActionsService::ActionReference* SquadActionsService::FindOrChoose(const ActionSlot& slot) {
    const Place place = PlaceOf(slot);
    if (const auto known = _trooperActions.find(place); known != _trooperActions.end()) return &known->second;

    ActionData* action = slot.IsRandom ? _actions->TryGetRandomItem()->Action : As<ActionData>(slot.Action);
    // Nothing is stored for a slot without an action, so it is examined afresh at the next
    // request.
    if (!action) return nullptr;
    // The pointer stays valid when later slots are added, because a std::map does not move its
    // elements.
    return &_trooperActions.emplace(place, ActionReference{action, NewStateOf(action)}).first->second;
}

}  // namespace Veskar::Mirel::Game::Interactables
