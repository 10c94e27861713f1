#pragma once

// A weapon is all data: one choice each for its rhythm, for where its shots appear, how they fly, what they hurt and
// what ends them, and any number of limiters and modifiers. The class of a choice, its "$type", selects the code that
// carries it out. "Types.cpp" says which choices a weapon needs.

#include "game/combat/weapons/data/FiringData.h"
#include "game/combat/weapons/data/ProjectileData.h"

namespace Orvane {
class Sprite;
}

namespace Veskar::Framework::Audio {
class AudioData;
}

namespace Veskar::Mirel::Game::Weapon {

enum class HandlingType { TwoHanded, OneHanded, Heavy, Rocket, Melee, Free };
ORVANE_ENUM(HandlingType, TwoHanded, OneHanded, Heavy, Rocket, Melee, Free)

struct WeaponPreview {
    bool IsFiringOnStop = false;
    Sprite* Icon = nullptr;

    ORVANE_MEMBERS(WeaponPreview, (), IsFiringOnStop, Icon)
};

/// Paths of templates.
struct WeaponResources {
    std::string WeaponModelPath;
    std::string WeaponHighQualityModelPath;  // for the gear screen
    std::string ProjectileModelPath;
    std::string WeaponMuzzleFlash;

    static void Describe(RulesOf<WeaponResources>& rules);

    ORVANE_MEMBERS(WeaponResources, (), WeaponModelPath, WeaponHighQualityModelPath, ProjectileModelPath,
                   WeaponMuzzleFlash)
};

struct WeaponAnimation {
    enum class Type { Idle, Reload, Shot, Recoil };
    ORVANE_NESTED_ENUM(Type, Idle, Reload, Shot, Recoil)

    Type Animation = Type::Idle;
    std::string ID;  // an animation state

    ORVANE_MEMBERS(WeaponAnimation, (), Animation, ID)
};

struct WeaponData : Asset, IProjectileData {
    const std::string& GetPrefabPath() const override { return Resources.ProjectileModelPath; }
    const std::string& ToString() const { return Description; }

    std::string Name;  // as it is shown; the asset's own is `Asset::Name()`
    std::string Description;
    WeaponPreview Preview;                                                // not read
    Weapon::HandlingType HandlingType = Weapon::HandlingType::TwoHanded;  // not read
    std::vector<TargetTag> TargetPriorityTags = {TargetTag::Undefined};   // alone, `Undefined` stands for all
    bool OnlyTargetFromTags = false;
    std::unique_ptr<IBehaviourData> Behaviour;
    std::vector<std::unique_ptr<ILimiterData>> Limiters;  // one that orbits is read without any
    WeaponResources Resources;
    Framework::Audio::AudioData* ShootSfx = nullptr;
    std::vector<WeaponAnimation> Animations;  // not read

    static void Describe(RulesOf<WeaponData>& rules);

    ORVANE_MEMBERS(WeaponData, (Asset, IProjectileData), Name, Description, Preview, HandlingType, TargetPriorityTags,
                   OnlyTargetFromTags, Behaviour, Limiters, Resources, ShootSfx, Animations)
};

struct WeaponEquipData;

/// A weapon as an actor carries it.
struct WeaponSlot {
    WeaponData* Data = nullptr;
    bool IsPrimary = false;
    const WeaponEquipData* TargetOverride = nullptr;  // of an asset: its target tags count in place of the weapon's

    ORVANE_MEMBERS(WeaponSlot, (), Data, IsPrimary)
};

/// A weapon as the data of an enemy or a trooper lists it.
struct WeaponEquipData {
    bool IsPrimary = false;
    Weapon::WeaponData* WeaponData = nullptr;
    bool OverrideTargetTag = false;  // a trooper then aims it by the two below
    std::vector<Weapon::TargetTag> TargetTag;
    bool OnlyTargetFromTags = false;

    ORVANE_MEMBERS(WeaponEquipData, (), IsPrimary, WeaponData, OverrideTargetTag, TargetTag, OnlyTargetFromTags)
};

}  // namespace Veskar::Mirel::Game::Weapon

namespace Veskar::Mirel::Game {
using Weapon::WeaponData;
using Weapon::WeaponEquipData;
using Weapon::WeaponSlot;
}  // namespace Veskar::Mirel::Game
