#pragma once

// One kind of trooper: how he looks, moves, fights, lands and falls, and what he earns. The name of the asset is the
// kind's id. All troopers of a kind share it, and nothing changes it while the game runs.

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "game/arena/troopers/FollowTransformMoverData.h"
#include "game/arena/troopers/IAbilityData.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/common/loot/Currency.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game {
struct SequenceToastData;
}
namespace Veskar::Mirel::Game::VFX::Data {
struct VfxData;
}
namespace Veskar::Mirel::Game::Weapon {
struct DamageCategory;
}

namespace Veskar::Mirel::Game::Squads {

enum class SquadClassType { SharpShooter, Fragger, Medic, Burner, Scavenger, ShotGunner };
ORVANE_ENUM(SquadClassType, SharpShooter, Fragger, Medic, Burner, Scavenger, ShotGunner)

struct TrooperData : Asset {
    bool HasPrimaryWeapon() const { return std::ranges::any_of(Weapons, &WeaponEquipData::IsPrimary); }

    static void Describe(RulesOf<TrooperData>& rules);

    std::string PrefabPath;  // the template of his figure
    std::string DisplayName;
    Sprite* DisplayIcon = nullptr;    // the portrait
    Sprite* MiniatureIcon = nullptr;  // in the squad's strips, and over the actions that need this kind
    std::string Description;
    Squads::SquadClassType SquadClassType = Squads::SquadClassType::SharpShooter;

    Stats::CoreStat Damage;  // only shown: each weapon has its own
    Stat MaxHealth;
    Stat TokenRewardMultiplier;  // of the seconds that he stays on his feet
    CurrencyType TokenRewardType = CurrencyType::Empty;

    float LandingDuration = 1.35f;  // seconds before he fights and can be hurt
    float LandingDamageRadius = 0;
    float LandingDamage = 0;

    float LowHealthSfxTreshold = 0.35f;  // a share of his health
    Framework::Audio::AudioData* LowHealthSfx = nullptr;
    Framework::Audio::AudioData* DeathSfx = nullptr;
    Framework::Audio::AudioData* SpawnSfx = nullptr;
    VFX::Data::VfxData* HitVfxData = nullptr;

    Squads::FollowTransformMoverData FollowTransformMoverData;
    bool HasWeapons = false;  // whether they turn his figure; he carries them either way
    std::vector<WeaponEquipData> Weapons;
    bool HasAbilities = false;
    std::vector<int> DefaultAbilitiesIndex;  // those of `Abilities` that need no upgrade
    std::vector<std::unique_ptr<IAbilityData>> Abilities;

    SequenceToastData* ToastDataDeath = nullptr;
    SequenceToastData* ToastDataSpawn = nullptr;  // also when he is revived

    bool CanBeRevived = false;  // without health he is then downed, not dead
    float ReviveRadius = 0;
    float ReviveStayDuration = 0;   // seconds that the hero has to stay with him
    float ReviveTotalDuration = 0;  // seconds until a downed trooper dies
    float ReviveKillRadius = 0;     // of the blast with which he gets up
    float ReviveKillDamage = 0;
    Weapon::DamageCategory* ReviveCategory = nullptr;

    ORVANE_MEMBERS(TrooperData, (Asset), PrefabPath, DisplayName, DisplayIcon, MiniatureIcon, Description,
                   SquadClassType, Damage, MaxHealth, TokenRewardMultiplier, TokenRewardType, LandingDuration,
                   LandingDamageRadius, LandingDamage, LowHealthSfxTreshold, LowHealthSfx, DeathSfx, SpawnSfx,
                   HitVfxData, FollowTransformMoverData, HasWeapons, Weapons, HasAbilities, DefaultAbilitiesIndex,
                   Abilities, ToastDataDeath, ToastDataSpawn, CanBeRevived, ReviveRadius, ReviveStayDuration,
                   ReviveTotalDuration, ReviveKillRadius, ReviveKillDamage, ReviveCategory)
};

}  // namespace Veskar::Mirel::Game::Squads

namespace Veskar::Mirel::Game {
using Squads::TrooperData;
}
