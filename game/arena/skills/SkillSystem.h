#pragma once

// The skills of one run: which can be had, how many stars each has, what a level-up offers and what a chest grants.
// It applies them too, to the hero's weapons and to the stats; nothing here ever takes a modifier back. A scene makes
// it before the fight, whose shots ask it for stars, and arms the hero through it when play begins:
//
//     auto skills = std::make_shared<SkillSystem>(SkillSetting{
//         .Config = SkillsConfigData::Of(player.GetPlayerData()),
//         .Weapons = player.GetActorWeaponsController(),
//         .Time = timeService,
//         .Wallet = &wallet,
//         .Pickups = {.Player = player, .Audio = audio, .Rewards = &rewards, .Squad = &squad, .Telemetry = &record}});
//     CombatServices combat({..., .Skills = skills.get()});
//     ...
//     skills->SetPrimaryWeaponSkill(player.GetPlayerData().GetEquippedPrimaryWeapon());   // after `player.Initialise`
//     player.Kickstart(skills);
//
// An evolution takes entries out of the list: hold an entry or its state, never a place. Skills add and remove
// weapons, so apply none from inside a weapon's own events.

#include <cstdint>

#include "engine/base/Casts.h"
#include "engine/base/Event.h"
#include "game/arena/skills/SkillData.h"
#include "game/arena/skills/SkillEntry.h"
#include "game/arena/skills/SkillRefreshController.h"
#include "game/arena/skills/SkillsConfigData.h"
#include "game/combat/hero/CharacterSkillsController.h"
#include "game/combat/pickups/PickupServices.h"

namespace Veskar::Mirel::Game {

class ActorWeaponsController;

/// What the skills need of their scene. All of it lives for as long as they are used.
struct SkillSetting {
    const SkillsConfigData& Config;
    ActorWeaponsController& Weapons;         // the hero's
    Core::TimeService::ITimeProvider& Time;  // of the re-rolls' cooldowns
    IRerollWallet* Wallet = nullptr;         // without it there are no re-rolls
    PickupServices Pickups;                  // whom loot acts on
};

class SkillSystem final : public ISkillSystem, public ISkillsProvider {
public:
    static constexpr std::size_t MaxSkillDisplay = 3;

    explicit SkillSystem(const SkillSetting& setting);
    SkillSystem(const SkillSystem&) = delete;
    SkillSystem& operator=(const SkillSystem&) = delete;

    /// Gives the first star of the skill that has this weapon. Without such a skill the hero stays unarmed.
    void SetPrimaryWeaponSkill(const Weapon::WeaponData* weapon);

    /// All but loot that a level-up may offer now.
    SkillEntries GetValidSkills(std::uint32_t level) const;
    SkillEntries GetLootSkills() const;
    bool HasValidSkills(std::uint32_t level) const { return !GetValidSkills(level).empty(); }
    bool HasLootSkills() const { return !GetLootSkills().empty(); }
    /// A new offer: up to three valid skills at random or, when there is none, the first three loots. It may be empty.
    SkillEntries GetSkillSelection(std::uint32_t level);
    const SkillEntries& LastShownSkills() const { return _lastShownSkills; }
    SkillRefreshController& GetSkillRefreshController() { return _skillRefreshController; }
    /// Applies the player's choice, and tells of it.
    void UpgradeFromLevelUp(const SkillState& state, std::uint32_t level);

    /// A chest: so many stars at random, or loot when no star is left. Each gets a record with a state of its own; they
    /// are sorted by id, then by the star reached.
    SkillEntries UpgradeRandomExistingSkills(int amount, std::uint32_t level);
    /// The taken skills that have stars to gain.
    SkillEntries GetUpgradableSkills() const;
    /// With the evolutions whose conditions hold: what a chest draws from.
    SkillEntries GetUpgradableSkillsWithEvolution(std::uint32_t level) const;

    /// One star, whatever slots and conditions say. A state that is not of the list changes nothing, and gives an entry
    /// without data.
    SkillEntry Upgrade(const SkillState& state);
    void DebugSkillUpdate(std::string_view id);

    /// In the order of the configuration, less what evolutions have replaced.
    const SkillEntries& GetSkillList() const { return _availableSkills; }
    std::optional<int> StarLevelOf(std::string_view skillId) const override;
    template <class Kind>
    SkillEntries GetUnlockedSkillsOfType() const {
        return Where([](const SkillEntry& skill) { return As<Kind>(skill.Data) && skill.State->StarLevel > 0; });
    }
    /// The active skills, then the primary one, then the evolutions.
    SkillEntries GetActiveSkillLoadoutPanel() const;
    SkillEntries GetPassiveSkillLoadoutPanel() const { return GetUnlockedSkillsOfType<PassiveSkillData>(); }
    int GetMaxActiveSkillLoadoutSlots() const { return _skillsConfigData.MaxActiveSkills; }
    int GetMaxPassiveSkillLoadoutSlots() const { return _skillsConfigData.MaxPassiveSkills; }
    int GetUsedActiveSkillLoadoutSlots() const { return _usedActiveSlots; }
    int GetUsedPassiveSkillLoadoutSlots() const { return _usedPassiveSlots; }

    /// Chosen at the latest level-up; a re-roll forgets it.
    std::shared_ptr<SkillState> LastSelectedSkill;
    /// After a choice at a level-up, with the hero's level. Chests do not raise it.
    Event<const SkillEntry&, std::uint32_t> OnSkillUpgraded;

private:
    SkillEntries Where(auto isWanted) const {
        SkillEntries found;
        for (const SkillEntry& skill : _availableSkills)
            if (isWanted(skill)) found.push_back(skill);
        return found;
    }
    /// Without data when there is none.
    SkillEntry First(auto isWanted) const {
        for (const SkillEntry& skill : _availableSkills)
            if (isWanted(skill)) return skill;
        return {};
    }

    bool HasSlotFor(const SkillEntry& skill) const;
    bool IsBarredAsLastChoice(const SkillEntry& skill, std::uint32_t level) const;
    bool AreAllSkillConditionsMet(const SkillData& skill, std::uint32_t level) const;
    bool IsSkillConditionMet(const ISkillCondition* condition, std::uint32_t level) const;
    const Weapon::WeaponData* PrimaryWeapon() const;

    void UpgradeSkill(const SkillEntry& skill);
    void UpgradePassiveSkill(const PassiveSkillData& skill, int stars);
    void UpgradeActiveSkill(const ActiveSkillData& skill, int stars);
    void UpgradePrimarySkill(const PrimarySkillData& skill, int stars);
    void UpgradeEvolutionSkill(const EvolutionSkillData& evolution, int stars);
    void ReplaceEvolutionSkill(const EvolutionSkillData& evolution);
    void CollectLootSkillData(const LootSkillData& loot);

    const SkillsConfigData& _skillsConfigData;
    Ref<ActorWeaponsController> _weaponsController;
    PickupServices _pickupServices;
    SkillRefreshController _skillRefreshController;

    SkillEntries _availableSkills;
    SkillEntries _lastShownSkills;
    int _usedActiveSlots = 0;
    int _usedPassiveSlots = 0;
};

}  // namespace Veskar::Mirel::Game
