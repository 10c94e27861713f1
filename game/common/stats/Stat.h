#pragma once

// Every tunable number of combat: an authored default, plus all that the modifiers aimed at its tags add. A modifier
// counts from the next read, and a read costs one comparison until then. Without tags it is authored as a bare number.

#include <vector>

#include "game/common/stats/StatModifierSystem.h"

namespace Veskar::Mirel::Game::Stats {

struct IStatValue {
    virtual ~IStatValue() = default;
    virtual float GetValue() const = 0;
};

class Stat final : public IStatValue {
public:
    Stat(float defaultValue = 0, std::vector<GroupTag*> groupTags = {}, std::vector<SingleTag*> singleTags = {})
        : _defaultValue(defaultValue), _groupTags(std::move(groupTags)), _singleTags(std::move(singleTags)) {}

    float GetValue() const override {
        if (_revision != StatModifierSystem::Revision()) [[unlikely]]
            Recompute();
        return _value;
    }
    /// With another default; tags and limits still apply.
    float GetValue(float defaultValue) const;
    /// The value over the default.
    float GetTotalModifier() const;

    static void Describe(RulesOf<Stat>& rules);

private:
    void Recompute() const;

    mutable float _value = 0;
    mutable std::uint32_t _revision = 0;
    float _defaultValue;
    bool _hasLimits = false;
    float _min = 0;
    float _max = 0;
    std::vector<GroupTag*> _groupTags;
    std::vector<SingleTag*> _singleTags;
    mutable std::vector<int> _tagHashes;  // fixed by the first read

    ORVANE_MEMBERS(Stat, (), _defaultValue, _hasLimits, _min, _max, _groupTags, _singleTags)
};

/// A stat that several holders share, such as the hero's base damage. It is 0 until its owner gives it a default.
class StatVariable : public Asset {
public:
    void Initialize(float defaultValue) { _stat = Stat(defaultValue, _groupTags, _singleTags); }
    float GetValue() const { return _stat.GetValue(); }

private:
    std::vector<GroupTag*> _groupTags;
    std::vector<SingleTag*> _singleTags;
    Stat _stat;

    ORVANE_MEMBERS(StatVariable, (Asset), _groupTags, _singleTags)
};

/// The owner's side of a `StatVariable`.
class CoreStat {
public:
    CoreStat(float defaultValue = 0, StatVariable* variable = nullptr)
        : DefaultValue(defaultValue), _statVariable(variable) {}

    void Initialise() const {
        if (_statVariable) _statVariable->Initialize(DefaultValue);
    }
    float GetValue() const { return _statVariable ? _statVariable->GetValue() : DefaultValue; }

    float DefaultValue;

private:
    StatVariable* _statVariable;

    ORVANE_MEMBERS(CoreStat, (), DefaultValue, _statVariable)
};

/// A share of a shared stat: "120 % of the hero's base damage".
class AggregatedStat final : public IStatValue {
public:
    float GetValue() const override {
        return _statVariable ? _statVariable->GetValue() * _normalisedPercent.GetValue() : 0;
    }

private:
    StatVariable* _statVariable = nullptr;
    Stat _normalisedPercent;

    ORVANE_MEMBERS(AggregatedStat, (), _statVariable, _normalisedPercent)
};

}  // namespace Veskar::Mirel::Game::Stats

namespace Veskar::Mirel::Game {
using Stats::IStatValue;
using Stats::Stat;
}  // namespace Veskar::Mirel::Game
