#pragma once

// The script of an enemy that has a state sequence.

#include <memory>
#include <string>
#include <vector>

#include "game/combat/weapons/data/WeaponData.h"

namespace Veskar::Mirel::Game::Enemies::FSM::Transition {

struct ITransitionData {
    virtual ~ITransitionData() = default;

    std::string NextStateId;

    ORVANE_MEMBERS(ITransitionData, (), NextStateId)
};

struct DurationTransitionData : ITransitionData {
    float StateDuration = 0;  // seconds

    ORVANE_MEMBERS(DurationTransitionData, (ITransitionData), StateDuration)
};

}  // namespace Veskar::Mirel::Game::Enemies::FSM::Transition

namespace Veskar::Mirel::Game::Enemies::FSM::Data {

struct IEnemyStateData {
    virtual ~IEnemyStateData() = default;

    std::string StateId;
    std::unique_ptr<FSM::Transition::ITransitionData> Transition;
    bool FacePlayer = true;     // one state that asks for it turns the enemy in all of them
    bool HasAnimation = false;  // not read

    ORVANE_MEMBERS(IEnemyStateData, (), StateId, Transition, FacePlayer, HasAnimation)
};

struct EnemyIdleStateData : IEnemyStateData {
    std::string TriggerId;  // set on the animator on entering

    ORVANE_MEMBERS(EnemyIdleStateData, (IEnemyStateData), TriggerId)
};

struct EnemyRangeStateWeaponData : WeaponEquipData {
    bool ForceActive = false;  // it fires in every state

    ORVANE_MEMBERS(EnemyRangeStateWeaponData, (WeaponEquipData), ForceActive)
};

struct EnemyRangeAttackStateData : IEnemyStateData {
    std::string AnimationStateId;
    float AnimationCrossFadeDuration = 0.2f;
    float AnimationDuration = 0;  // the clip's own length; it is stretched to end as the primary weapon fires
    std::vector<EnemyRangeStateWeaponData> Weapons;

    ORVANE_MEMBERS(EnemyRangeAttackStateData, (IEnemyStateData), AnimationStateId, AnimationCrossFadeDuration,
                   AnimationDuration, Weapons)
};

}  // namespace Veskar::Mirel::Game::Enemies::FSM::Data
