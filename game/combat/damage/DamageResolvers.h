#pragma once

#include "engine/base/OrderedMap.h"
#include "game/combat/damage/IDamageReceiver.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game {

/// By how much the damage of each category is multiplied.
using VulnerabilityDictionary = OrderedMap<DamageCategory*, Stat>;

/// Turns the damage that is dealt into the damage that is taken.
struct IDamageResolver {
    virtual ~IDamageResolver() = default;
    virtual float Resolve(float rawDamage, const DamageCategory* category) const = 0;
};

struct DefaultDamageResolver : IDamageResolver {
    float Resolve(float rawDamage, const DamageCategory*) const override { return rawDamage; }
};

/// For damage that is meant to pass by all vulnerabilities.
struct RawDamageResolver final : DefaultDamageResolver {};

class VulnerabilityDamageResolver : public IDamageResolver {
public:
    /// The dictionary lies in an asset, and so outlives the resolver.
    explicit VulnerabilityDamageResolver(const VulnerabilityDictionary& vulnerability)
        : _vulnerability(vulnerability) {}

    float Resolve(float rawDamage, const DamageCategory* category) const override {
        for (const auto& [vulnerableTo, multiplier] : _vulnerability)
            if (category && vulnerableTo == category) return multiplier.GetValue() * rawDamage;
        return rawDamage;
    }

private:
    const VulnerabilityDictionary& _vulnerability;
};

}  // namespace Veskar::Mirel::Game
