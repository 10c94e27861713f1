/*
 * Supplies shots from pools that fill themselves: when a pool reports that it should be expanded,
 * one projectile is built from the data asked for and added to it. The builder is handed this
 * service itself, so what it builds can draw on the same pools.
 */
#pragma once

// What shots need of an arena, without one.

#include <algorithm>
#include <map>

#include "engine/base/Casts.h"
#include "game/combat/weapons/data/ProjectileData.h"
#include "game/combat/weapons/projectile/Projectile.h"
#include "game/combat/weapons/projectile/ProjectileBuilder.h"
#include "game/common/pooling/Pool.h"

namespace Veskar::Mirel::Game {

struct EmptyPools : IPoolingService {
    Mirel::Services::Pooling::IPoolItem* GetItem(IPoolData*) override { return nullptr; }
};

/// Makes a pool for whichever shot is asked for, and grows it one by one.
class PoolsOnDemand : public IPoolingService {
public:
    explicit PoolsOnDemand(const IViewBoundsProvider& view, IDropSpawner* drops = nullptr)
        : Builder({*this, view, drops}) {}

    int CountBuilt() const { return static_cast<int>(_shots.size()); }
    // A reference that tests false counts as in use too, so two busy shots, one free and one gone
    // give 3.
    int CountInUse() const {
        return static_cast<int>(std::ranges::count_if(_shots, [](const auto& it) { return !it || !it->IsFree(); }));
    }

    ProjectileBuilder Builder;
    bool IsExhausted = false;

private:
    Mirel::Services::Pooling::IPoolItem* GetItem(IPoolData* data) override {
        if (IsExhausted) return nullptr;

        auto& pool = _pools[data];
        // `data` must be an `IProjectileData`, as the cast's result is dereferenced at once.
        if (pool.ShouldBeExpanded()) pool.Grow({{&*_shots.emplace_back(Builder.Build(*As<IProjectileData>(data)))}});
        return pool.GetItem();
    }

    std::map<IPoolData*, Mirel::Services::Pooling::Pool> _pools;
    std::vector<Ref<Projectile>> _shots;
};

}  // namespace Veskar::Mirel::Game
