#pragma once

// One armed actor at the origin, facing along z, and dummies to shoot at. Shots are the real ones, out of real pools.

#include "engine/assets/Assets.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/actors/TargetContainerData.h"
#include "tests/support/TestWorld.h"
#include "tests/support/game/FixedView.h"
#include "tests/support/game/PoolsOnDemand.h"

namespace Veskar::Mirel::Game {

struct FiringRange : TestWorld {
    static constexpr float DummyHealth = 10'000;

    FiringRange();

    /// A weapon that fires one harmless bullet straight ahead, with `members` (JSON, without braces) in place of its
    /// own.
    WeaponData& Design(const std::string& members = "", const std::string& name = "");
    Target& AddDummy(Vector3 position, TargetTag tag = TargetTag::RegularEnemy, std::string_view layer = "Enemy");
    /// Long enough for the registry's answers to be renewed, and for every finder to have searched.
    void LetFindersLook() { Run(1.3); }

    FixedView View{{24, 10, 24}};
    PoolsOnDemand Pools{View};
    TargetContainerData& Targets;
    SceneObject& Actor;
    ActorWeaponsController& Arms;

private:
    int _designs = 0;
};

}  // namespace Veskar::Mirel::Game
