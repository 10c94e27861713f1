/*
 * Finds the reward and action slots below the objective on first request and keeps the result for
 * later calls.
 */
#include "game/arena/objectives/Objective.h"

namespace Veskar::Mirel::Game::Components::Objectives {

const IObjective::RewardSlots& Objective::RewardSlotsDictionary() {
    // A stored empty map counts as a result too, so slots added after the first call aren't seen.
    if (_rewardSlotsDictionary) return *_rewardSlotsDictionary;

    // Filled locally first: when a duplicate id throws, nothing is stored, and the next call
    // searches again.
    RewardSlots slots;
    for (RewardSlot* slot : GetObject().GetComponentsInChildren<RewardSlot>())
        if (!slots.emplace(slot->ID, slot).second)
            throw ArgumentError("ID", Name() + " has two reward slots with the id " + slot->ID);
    return _rewardSlotsDictionary.emplace(std::move(slots));
}

const std::vector<Ref<ActionSlot>>& Objective::ActionSlots() {
    if (_actionSlots) return *_actionSlots;

    const std::vector<ActionSlot*> slots = GetObject().GetComponentsInChildren<ActionSlot>();
    return _actionSlots.emplace(slots.begin(), slots.end());
}

}  // namespace Veskar::Mirel::Game::Components::Objectives
