#include "game/common/stats/StatModifierSystem.h"

#include <algorithm>

namespace Veskar::Mirel::Game::Stats {

void StatModifierSystem::ModifyStat(std::span<const StatModifier> modifiers) {
    for (const StatModifier& modifier : modifiers) ModifyStat(modifier);
}

void StatModifierSystem::ModifyStat(int tagHash, StatValue value) {
    const auto tracker = std::ranges::find(_modifiedStatValues, tagHash, &StatValueTracker::hashCode);
    if (tracker == _modifiedStatValues.end())
        _modifiedStatValues.push_back({tagHash, value});
    else
        tracker->statValue = tracker->statValue + value;
    ++_revision;
}

void StatModifierSystem::RemoveStatModification(std::span<const StatModifier> modifiers) {
    for (const StatModifier& modifier : modifiers) RemoveStatModification(modifier);
}

void StatModifierSystem::ClearAllStatModifiers() {
    _modifiedStatValues.clear();
    ++_revision;
}

float StatModifierSystem::GetStatValue(std::span<const int> tagHashes, float defaultValue) const {
    StatValue sum;
    for (const int hash : tagHashes)
        for (const StatValueTracker& tracker : _modifiedStatValues)
            if (tracker.hashCode == hash) sum = sum + tracker.statValue;
    return sum.Calculate(defaultValue);
}

void StatModifierSystem::Apply(const StatModifier& modifier, StatValue value) {
    if (!modifier.Value.IsValid()) return;
    for (const int hash : modifier.GetTagHashes()) ModifyStat(hash, value);
}

}  // namespace Veskar::Mirel::Game::Stats
