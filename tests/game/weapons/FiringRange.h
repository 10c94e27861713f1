#pragma once

// One armed actor at the origin, facing along z, and dummies to shoot at. Shots are the real ones, out of real pools.

#include <map>

#include "engine/assets/Assets.h"
#include "game/actors/TargetContainerData.h"
#include "game/damage/DamageReceiver.h"
#include "game/pooling/Pool.h"
#include "game/weapons/ActorWeaponsController.h"
#include "game/weapons/projectile/ProjectileBuilder.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {

struct SquareView : IViewBoundsProvider {
    const Bounds& EnemiesPersistenceBounds() const override { return Ground; }
    const Bounds& CameraBounds() const override { return Ground; }
    Bounds GetViewBounds() const override { return Ground; }

    Bounds Ground{{0, 0, 0}, {12, 5, 12}};
};

/// Makes a pool for whichever shot is asked for, and grows it one by one.
class PoolsOnDemand : public IPoolingService {
public:
    explicit PoolsOnDemand(const IViewBoundsProvider& view) : _builder({*this, view}) {}

    int CountBuilt() const { return static_cast<int>(_shots.size()); }
    int CountInUse() const;

    bool IsExhausted = false;

private:
    Mirel::Services::Pooling::IPoolItem* GetItem(IPoolData* data) override;

    ProjectileBuilder _builder;
    std::map<IPoolData*, Mirel::Services::Pooling::Pool> _pools;
    std::vector<Ref<Projectile>> _shots;
};

struct FiringRange : TestWorld {
    static constexpr float DummyHealth = 10'000;

    FiringRange();

    /// A weapon that fires one harmless bullet straight ahead, with `members` (JSON, without braces) in place of its
    /// own.
    WeaponData& Design(const std::string& members = "", const std::string& name = "");
    Target& AddDummy(Vector3 position, TargetTag tag = TargetTag::RegularEnemy, std::string_view layer = "Enemy");
    /// Long enough for the registry's answers to be renewed, and for every finder to have searched.
    void LetFindersLook() { Run(1.3); }

    SquareView View;
    PoolsOnDemand Pools{View};
    TargetContainerData& Targets;
    SceneObject& Actor;
    ActorWeaponsController& Arms;

private:
    int _designs = 0;
};

}  // namespace Veskar::Mirel::Game
