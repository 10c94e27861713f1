#include "game/common/stats/Stat.h"

#include "engine/base/Log.h"
#include "engine/reflect/TypeOf.h"

namespace Veskar::Mirel::Game::Stats {

float Stat::GetValue(float defaultValue) const {
    if (_tagHashes.empty()) _tagHashes = StatExtensions::CalculateHashes(_groupTags, _singleTags);

    const float value = StatModifierSystem::GetInstance().GetStatValue(_tagHashes, defaultValue);
    if (_hasLimits && value < _min) return _min;
    if (_hasLimits && value > _max) return _max;
    return value;
}

float Stat::GetTotalModifier() const {
    if (_defaultValue != 0) return GetValue() / _defaultValue;
    Log::Warning("Attempted to GetTotalModifier for Stat where defaultValue is 0!");
    return 1;
}

void Stat::Recompute() const {
    _value = GetValue(_defaultValue);
    _revision = StatModifierSystem::Revision();
}

void Stat::Describe(RulesOf<Stat>& rules) {
    rules.ShortForm(&Stat::_defaultValue);
    // Settings may be read over a stat that is in use.
    rules.AfterRead([](const Stat& stat) {
        stat._revision = 0;
        stat._tagHashes.clear();
    });
}

}  // namespace Veskar::Mirel::Game::Stats
