#pragma once

// What a level-up can offer, one asset for each skill. The class says what its stars do:
//
//     kind        stars             the first star                       each later star
//     passive     one an upgrade    takes a passive slot; upgrade 0      the next upgrade
//     active      one more          takes a weapon slot; a new weapon    the next upgrade, from 0
//     primary     one more          the same, as the primary weapon      the next upgrade, from 0
//     evolution   one               a weapon in place of others
//     loot        none              a pick-up's effect, as often as it is chosen

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "game/combat/weapons/Skills.h"
#include "game/common/stats/StatModifier.h"

namespace Orvane {
class Sprite;
}

namespace Veskar::Mirel::Game::Drops::Data {
struct CollectData;
}

namespace Veskar::Mirel::Game {

struct StarUpgrade {
    std::vector<Stats::StatModifier> Modifiers;

    ORVANE_MEMBERS(StarUpgrade, (), Modifiers)
};

struct SkillData : Asset {
    /// The name of the asset.
    const std::string& Id() const { return Asset::Name(); }
    /// What the next star brings to one who has `level` of them, in the player's language.
    virtual std::string GetDescription(int /*level*/) const { return {}; }
    virtual int GetMaxStarsLevel() const { return 0; }
    /// Null when there is no such upgrade.
    const StarUpgrade* UpgradeAt(int index) const;
    /// Drops broken references, which the loader has reported.
    void OnLoaded() override { std::erase(EvolutionSkill, nullptr); }

    std::string Name;  // a key of the language tables
    Sprite* SkillIcon = nullptr;
    std::vector<StarUpgrade> StarUpgrades;
    std::vector<SkillData*> EvolutionSkill;                    // what it leads to; its card shows the first
    std::vector<std::unique_ptr<ISkillCondition>> Conditions;  // it is offered only while all of them hold

    static void Describe(RulesOf<SkillData>& rules);
    ORVANE_MEMBERS(SkillData, (Asset), Name, SkillIcon, StarUpgrades, EvolutionSkill, Conditions)
};

struct PassiveSkillData final : SkillData {
    std::string GetDescription(int level) const override;
    int GetMaxStarsLevel() const override { return static_cast<int>(StarUpgrades.size()); }

    ORVANE_MEMBERS(PassiveSkillData, (SkillData))
};

/// What the two kinds that take a weapon slot have in common.
struct WeaponSkillData : SkillData {
    std::string GetDescription(int level) const override;
    int GetMaxStarsLevel() const override { return static_cast<int>(StarUpgrades.size()) + 1; }

    Weapon::WeaponData* WeaponData = nullptr;

    ORVANE_MEMBERS(WeaponSkillData, (SkillData), WeaponData)
};

struct ActiveSkillData final : WeaponSkillData {
    std::string GetDescription(int level) const override;

    std::string UnlockText;

    ORVANE_MEMBERS(ActiveSkillData, (WeaponSkillData), UnlockText)
};

struct PrimarySkillData final : WeaponSkillData {
    ORVANE_MEMBERS(PrimarySkillData, (WeaponSkillData))
};

/// Its `UnlockedSkillCondition`s say which skills it replaces. It takes no slot and frees none.
struct EvolutionSkillData final : SkillData {
    std::string GetDescription(int level) const override;
    int GetMaxStarsLevel() const override { return 1; }

    std::string UnlockText;
    Weapon::WeaponData* WeaponData = nullptr;

    ORVANE_MEMBERS(EvolutionSkillData, (SkillData), UnlockText, WeaponData)
};

/// Offered when nothing else is left.
struct LootSkillData final : SkillData {
    std::string GetDescription(int level) const override;
    /// Throws if no skill can give `LootCollectedData`.
    void OnLoaded() override;

    std::string UnlockText;
    Drops::Data::CollectData* LootCollectedData = nullptr;  // one that `MayComeFromSkills`

    ORVANE_MEMBERS(LootSkillData, (SkillData), UnlockText, LootCollectedData)
};

}  // namespace Veskar::Mirel::Game
