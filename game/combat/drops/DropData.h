#pragma once

// What can lie on the arena's floor: pick-ups, crates and squad beacons. Each asset has a pool of its own.

#include <limits>
#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/assets/Asset.h"
#include "engine/scene/Operations.h"
#include "game/combat/damage/IDamageReceiver.h"
#include "game/common/pooling/PoolItem.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Framework::Audio {
class AudioData;
}

namespace Veskar::Mirel::Game::Drops::Data {

struct DropData : Asset, IPoolData {
    std::string PrefabPath;
    bool HasIndicator = false;
    float IndicatorMaxDistance = 250;
    float DropColliderRadius = 1;  // the room that the timeline leaves around it
    bool PlaySfxOnSpawn = false;
    Framework::Audio::AudioData* SpawnSfx = nullptr;

    static void Describe(RulesOf<DropData>& rules);

    ORVANE_MEMBERS(DropData, (Asset), PrefabPath, HasIndicator, IndicatorMaxDistance, DropColliderRadius,
                   PlaySfxOnSpawn, SpawnSfx)
};

/// A pick-up.
struct CollectData : DropData {
    bool PlaySfxOnCollect = false;
    Framework::Audio::AudioData* CollectSfx = nullptr;

    ORVANE_MEMBERS(CollectData, (DropData), PlaySfxOnCollect, CollectSfx)
};

/// Both are shares of the maximum health: 0.3 heals 30 %.
struct HealthCollectData : CollectData {
    float HealthPercentage = 0;
    float TroopersHealthPercentage = 0;

    ORVANE_MEMBERS(HealthCollectData, (CollectData), HealthPercentage, TroopersHealthPercentage)
};

/// A bomb.
class KillAllCollectData : public CollectData {
public:
    float Damage() const { return _damageStat.GetValue(); }

    DamageCategory* Category = nullptr;
    float Radius = 0;
    bool ExcludeDrops = false;  // not read

private:
    Stats::AggregatedStat _damageStat;

    ORVANE_MEMBERS(KillAllCollectData, (CollectData), Category, Radius, ExcludeDrops, _damageStat)
};

struct MagnetCollectData : CollectData {
    float GetRange() const { return IsInfinite ? std::numeric_limits<float>::max() : Range; }

    float AttractSpeedModifier = 0;
    bool IsInfinite = false;
    float Range = 0;

    ORVANE_MEMBERS(MagnetCollectData, (CollectData), AttractSpeedModifier, IsInfinite, Range)
};

/// A piece of gear, rolled when it is picked up.
struct RandomGearPieceCollectData : CollectData {
    Asset* Table = nullptr;  // a `RandomGearTable`, which only the run's rewards read

    ORVANE_MEMBERS(RandomGearPieceCollectData, (CollectData), Table)
};

/// A skill chest.
struct SkillLotteryData : CollectData {
    std::string ChestId;  // not read
    std::string Title;
    int MinGold = 0;
    int MaxGold = 0;
    int SkillAmount = 0;
    std::vector<OperationCall> OnPickup;

    ORVANE_MEMBERS(SkillLotteryData, (CollectData), ChestId, Title, MinGold, MaxGold, SkillAmount, OnPickup)
};

struct CollectWithChanceData {
    float Chance = 0;
    Data::CollectData* CollectData = nullptr;

    ORVANE_MEMBERS(CollectWithChanceData, (), Chance, CollectData)
};

/// A crate. It holds one of its `Drops`, or nothing as often as their chances fall short of 1.
struct BreakableDropData : DropData {
    float Health = 0;
    std::vector<CollectWithChanceData> Drops;
    float MinDistance = 0;  // how far its content flies
    float MaxDistance = 0;
    std::string DestroyVfxPath;
    Curve DropRevealVerticalMovementCurve;  // the height itself
    Curve DropRevealScaleCurve;
    float DropRevealDuration = 0;
    float DropRevealAnimationSpeed = 3;
    Framework::Audio::AudioData* DestroyCrateSfx = nullptr;

    static void Describe(RulesOf<BreakableDropData>& rules);

    ORVANE_MEMBERS(BreakableDropData, (DropData), Health, Drops, MinDistance, MaxDistance, DestroyVfxPath,
                   DropRevealVerticalMovementCurve, DropRevealScaleCurve, DropRevealDuration, DropRevealAnimationSpeed,
                   DestroyCrateSfx)
};

/// A beacon that calls a trooper.
struct SquadDropData : DropData {
    float Duration = 0;
    float MinDistance = 0;
    float MaxDistance = 0;
    Asset* Trooper = nullptr;  // his `TrooperData`, which only the squad reads
    bool IsRandomTrooper = false;
    bool TriggerSquadSelectorScreen = false;
    int SquadSelectorOptions = 0;
    std::string SquadSpawnVfxPath;
    Framework::Audio::AudioData* BeaconProgressingSfx = nullptr;

    static void Describe(RulesOf<SquadDropData>& rules);

    ORVANE_MEMBERS(SquadDropData, (DropData), Duration, MinDistance, MaxDistance, Trooper, IsRandomTrooper,
                   TriggerSquadSelectorScreen, SquadSelectorOptions, SquadSpawnVfxPath, BeaconProgressingSfx)
};

}  // namespace Veskar::Mirel::Game::Drops::Data

namespace Veskar::Mirel::Game::Enemies {

struct ExperienceDrop : Game::Drops::Data::CollectData {
    int Points = 0;

    ORVANE_MEMBERS(ExperienceDrop, (Game::Drops::Data::CollectData), Points)
};

}  // namespace Veskar::Mirel::Game::Enemies

namespace Veskar::Mirel::Game {
using Drops::Data::CollectData;
using Drops::Data::DropData;
}  // namespace Veskar::Mirel::Game
