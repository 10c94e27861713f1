#pragma once

#include <cstdint>

#include "engine/base/OrderedMap.h"
#include "engine/reflect/Members.h"
#include "game/common/pooling/PoolItem.h"

namespace Veskar::Mirel::Services::Config {

/// Only `Steal` makes a difference; with all others a pool that runs dry grows.
enum class LimitReachedRule { GrowSingle, GrowMultiple, Ignore, Steal };
ORVANE_ENUM(LimitReachedRule, GrowSingle, GrowMultiple, Ignore, Steal)

enum class PoolGrowMethod { ArenaStart, BeforeWaveStart };
ORVANE_ENUM(PoolGrowMethod, ArenaStart, BeforeWaveStart)

struct PoolBehaviour {
    std::uint32_t StartSize = 1;
    std::uint32_t TargetSize = 1;  // what lies beyond the start size is built while screens pause the game
    Config::LimitReachedRule LimitReachedRule = Config::LimitReachedRule::GrowSingle;
    std::uint32_t GrowSize = 1;                              // built at once when the pool runs dry
    PoolGrowMethod GrowMethod = PoolGrowMethod::ArenaStart;  // not read
    std::uint32_t LoadBeforeWave = 0;                        // not read

    ORVANE_MEMBERS(PoolBehaviour, (), StartSize, TargetSize, LimitReachedRule, GrowSize, GrowMethod, LoadBeforeWave)
};

using PoolBehaviours = OrderedMap<Pooling::IPoolData*, PoolBehaviour>;

struct IPoolingConfig {
    virtual ~IPoolingConfig() = default;
    /// In the order in which the pools are made.
    virtual const PoolBehaviours& BehaviourDictionary() const = 0;

    /// Null for a definition that is not configured.
    const PoolBehaviour* GetPoolBehaviour(Pooling::IPoolData* data) const { return BehaviourDictionary().Find(data); }
};

/// Just the pools that it is given.
struct ListedPoolingConfig : IPoolingConfig {
    const PoolBehaviours& BehaviourDictionary() const override { return Behaviours; }

    PoolBehaviours Behaviours;
};

}  // namespace Veskar::Mirel::Services::Config
