#pragma once

// The running sums of all modifiers that apply, one for each tag hash. Nobody is told of a change: stats see that the
// revision has moved on, and work out their value anew at the next read.

#include <cstdint>
#include <span>
#include <vector>

#include "framework/utils/StandardSingleton.h"
#include "game/common/stats/StatModifier.h"

namespace Veskar::Mirel::Game::Stats {

class StatModifierSystem : public Framework::Singleton::StandardSingleton<StatModifierSystem> {
public:
    ~StatModifierSystem() { ++_revision; }

    /// Modifiers whose value has no mode are passed over. Removing one that was never added takes it off all the same.
    void ModifyStat(const StatModifier& modifier) { Apply(modifier, modifier.Value); }
    void ModifyStat(std::span<const StatModifier> modifiers);
    void ModifyStat(int tagHash, StatValue value);
    void RemoveStatModification(const StatModifier& modifier) { Apply(modifier, modifier.Value * -1); }
    void RemoveStatModification(std::span<const StatModifier> modifiers);
    void ClearAllStatModifiers();

    /// (default + all amounts) x (1 + all shares): shares add up, they do not compound.
    float GetStatValue(std::span<const int> tagHashes, float defaultValue) const;

    /// Never 0, and never the same again after a change.
    static std::uint32_t Revision() { return _revision; }

private:
    struct StatValueTracker {
        int hashCode;
        StatValue statValue;
    };

    void Apply(const StatModifier& modifier, StatValue value);

    static inline std::uint32_t _revision = 1;
    std::vector<StatValueTracker> _modifiedStatValues;
};

}  // namespace Veskar::Mirel::Game::Stats
