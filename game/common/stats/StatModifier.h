#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"

namespace Veskar::Mirel::Game::Stats {

struct StatTag : Asset {
    std::string Description;
    ORVANE_MEMBERS(StatTag, (Asset), Description)
};

/// A modifier reaches a stat by its single tags only when both name exactly the same set of them.
struct SingleTag : StatTag {
    ORVANE_MEMBERS(SingleTag, (StatTag))
};

/// A modifier that names a group tag reaches every stat that lists it, whatever else either lists.
struct GroupTag : StatTag {
    ORVANE_MEMBERS(GroupTag, (StatTag))
};

/// An amount in the stat's own unit, or a share of it: 0.1 is +10 %. Sums hold both, and have no mode.
class StatValue {
public:
    enum class Mode { None, BaseValue, NormalizedPercent };
    ORVANE_NESTED_ENUM(Mode, None, BaseValue, NormalizedPercent)

    StatValue() = default;
    StatValue(Mode mode, float value);

    bool IsValid() const { return _mode != Mode::None; }
    float GetValue() const;
    float Calculate(float defaultValue) const;

    StatValue operator+(StatValue other) const;
    StatValue operator-(StatValue other) const { return *this + other * -1; }
    StatValue operator*(float factor) const;

    std::string ToString() const;
    std::string ToDebugString() const;

    float BaseValue = 0;
    float PercentMultiplier = 0;

private:
    Mode _mode = Mode::None;

    ORVANE_MEMBERS(StatValue, (), _mode, BaseValue, PercentMultiplier)
};

/// What gear, a skill, an upgrade or an arena does to the stats that bear its tags.
struct StatModifier {
    StatValue Value;
    std::vector<GroupTag*> GroupTags;
    std::vector<SingleTag*> SingleTags;
    std::string ModifierText;  // "{0}" is the value
    bool IgnoreModifierText = false;
    std::string name;  // for designers only

    std::vector<int> GetTagHashes() const;
    std::string GetModifierText() const;

    ORVANE_MEMBERS(StatModifier, (), name, Value, GroupTags, SingleTags, ModifierText, IgnoreModifierText)
};

namespace StatExtensions {

/// One hash for all the single tags together, if there are any, then one for each group tag.
std::vector<int> CalculateHashes(const std::vector<GroupTag*>& groupTags, const std::vector<SingleTag*>& singleTags);
int SortAndHash(std::vector<SingleTag*> tags);
/// A line for each modifier that has a text.
std::string ToDisplayString(std::span<const StatModifier> modifiers);

}  // namespace StatExtensions
}  // namespace Veskar::Mirel::Game::Stats
