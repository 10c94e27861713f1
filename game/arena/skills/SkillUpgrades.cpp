// The half of `SkillSystem` that applies a star. `stars` is always what the skill had before.

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "game/arena/skills/SkillConditions.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/combat/pickups/DropFactory.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/stats/StatModifierSystem.h"
#include "player/audio/AudioData.h"
#include "player/audio/IAudioService.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr std::string_view k_spinnerSingleTagName = "W-Spinner";
constexpr std::string_view k_amountTagName = "A-Amount";
constexpr int k_firstUpgradeThatAddsSpinners = 4;

/// A weapon that is missing has been reported on loading. Its skill can still be chosen, or the level-up would not end.
void Arm(ActorWeaponsController& hero, WeaponSlot slot) {
    if (slot.Data) hero.AddWeapon(slot);
}

std::string NameOf(const WeaponData* weapon) {
    return weapon ? weapon->Name : std::string();
}

void ApplyUpgrade(const StarUpgrade* upgrade) {
    if (upgrade) Stats::StatModifierSystem::GetInstance().ModifyStat(upgrade->Modifiers);
}

void UpgradeWeapon(const Weapon::WeaponData* weapon, const StarUpgrade* upgrade) {
    if (!upgrade) return;
    Global<SkillSignals>().OnWeaponUpgraded.Raise(weapon);
    ApplyUpgrade(upgrade);
}

bool AddsSpinners(const Stats::StatModifier& modifier) {
    const auto hasTag = [&](std::string_view name) {
        return std::ranges::any_of(modifier.SingleTags, [name](const auto* tag) { return tag && tag->Name() == name; });
    };
    return hasTag(k_spinnerSingleTagName) && hasTag(k_amountTagName);
}

}  // namespace

void SkillSystem::UpgradeSkill(const SkillEntry& skill) {
    if (!skill.Data) return;

    const int stars = skill.State->StarLevel;
    if (const auto* passive = As<PassiveSkillData>(skill.Data))
        UpgradePassiveSkill(*passive, stars);
    else if (const auto* active = As<ActiveSkillData>(skill.Data))
        UpgradeActiveSkill(*active, stars);
    else if (const auto* primary = As<PrimarySkillData>(skill.Data))
        UpgradePrimarySkill(*primary, stars);
    else if (const auto* evolution = As<EvolutionSkillData>(skill.Data))
        UpgradeEvolutionSkill(*evolution, stars);
    else if (const auto* loot = As<LootSkillData>(skill.Data))
        CollectLootSkillData(*loot);
    else
        throw ArgumentOutOfRangeError("skill");
    ++skill.State->StarLevel;
}

void SkillSystem::UpgradePassiveSkill(const PassiveSkillData& skill, int stars) {
    if (stars == 0) ++_usedPassiveSlots;

    const StarUpgrade* upgrade = skill.UpgradeAt(stars);
    if (upgrade && stars >= k_firstUpgradeThatAddsSpinners && std::ranges::any_of(upgrade->Modifiers, AddsSpinners))
        Global<SkillSignals>().OnUltimateSpinnerUpdate.Raise();
    ApplyUpgrade(upgrade);
}

void SkillSystem::UpgradeActiveSkill(const ActiveSkillData& skill, int stars) {
    if (stars == 0) {
        Arm(*_weaponsController, {skill.WeaponData, false});
        ++_usedActiveSlots;
        Log::Info(Format("Unlocked New Weapon{0}", NameOf(skill.WeaponData)));
    } else if (const StarUpgrade* upgrade = skill.UpgradeAt(stars - 1)) {
        UpgradeWeapon(skill.WeaponData, upgrade);
        Log::Info(Format("Upgraded Active StatUpgrade to Index {0}", stars - 1));
    }
}

void SkillSystem::UpgradePrimarySkill(const PrimarySkillData& skill, int stars) {
    if (stars > 0) return UpgradeWeapon(PrimaryWeapon(), skill.UpgradeAt(stars - 1));

    Arm(*_weaponsController, {skill.WeaponData, true});
    ++_usedActiveSlots;
}

void SkillSystem::UpgradeEvolutionSkill(const EvolutionSkillData& evolution, int stars) {
    if (stars > 0) return;

    ReplaceEvolutionSkill(evolution);
    Log::Info(Format("Unlocked New Evolution Weapon{0}", NameOf(evolution.WeaponData)));
    ApplyUpgrade(evolution.UpgradeAt(0));
}

/// The new weapon is primary if the last that it replaces was. One that is missing replaces none.
void SkillSystem::ReplaceEvolutionSkill(const EvolutionSkillData& evolution) {
    bool isPrimary = false;
    for (const auto& condition : evolution.Conditions) {
        const auto* required = As<UnlockedSkillCondition>(condition.get());
        if (!required || !required->ReplaceOnUnlock) continue;

        const auto entry = std::ranges::find(_availableSkills, required->RequiredSkill, &SkillEntry::Data);
        if (entry != _availableSkills.end()) _availableSkills.erase(entry);

        const auto* replaced = As<WeaponSkillData>(required->RequiredSkill);
        if (!replaced || !replaced->WeaponData || !evolution.WeaponData) continue;
        _weaponsController->RemoveWeapon(replaced->WeaponData);
        isPrimary = IsExactly<PrimarySkillData>(replaced);
    }
    Arm(*_weaponsController, {evolution.WeaponData, isPrimary});
}

void SkillSystem::CollectLootSkillData(const LootSkillData& loot) {
    CollectData* drop = loot.LootCollectedData;
    if (!drop) return;

    DropFactory::GetCollectableProvider(*drop, _pickupServices)->Collect();
    if (_pickupServices.Audio && drop->PlaySfxOnCollect && drop->CollectSfx)
        _pickupServices.Audio->Play(drop->CollectSfx);
}

}  // namespace Veskar::Mirel::Game
