// What is held, offered and drawn. What a star does is in SkillUpgrades.cpp.

#include "game/arena/skills/SkillSystem.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "game/arena/skills/SkillConditions.h"
#include "game/combat/weapons/ActorWeaponsController.h"

namespace Veskar::Mirel::Game {
namespace {

bool IsTaken(const SkillEntry& skill) {
    return skill.State->StarLevel > 0;
}

/// Loot never has.
bool HasStarsToGain(const SkillEntry& skill) {
    return skill.State->StarLevel < skill.Data->GetMaxStarsLevel();
}

}  // namespace

// The refresh controller is built before the constructor body fills the list, so its own
// constructor may keep the reference to this object but must not ask it for skills.
SkillSystem::SkillSystem(const SkillSetting& setting)
    : _skillsConfigData(setting.Config),
      _weaponsController(setting.Weapons),
      _pickupServices(setting.Pickups),
      _skillRefreshController(*this, setting.Config, setting.Wallet, setting.Time) {
    for (const SkillData* skill : _skillsConfigData.Skills)
        if (skill) _availableSkills.push_back({skill, std::make_shared<SkillState>(SkillState{.Id = skill->Id()})});
}

void SkillSystem::SetPrimaryWeaponSkill(const Weapon::WeaponData* weapon) {
    UpgradeSkill(First([weapon](const SkillEntry& skill) {
        // An evolution has a weapon too, but is no `WeaponSkillData`, so it is not found here.
        const auto* data = As<WeaponSkillData>(skill.Data);
        return data && data->WeaponData == weapon;
    }));
}

SkillEntries SkillSystem::GetValidSkills(std::uint32_t level) const {
    return Where([&](const SkillEntry& skill) {
        return HasStarsToGain(skill) && HasSlotFor(skill) && AreAllSkillConditionsMet(*skill.Data, level) &&
               !IsBarredAsLastChoice(skill, level);
    });
}

SkillEntries SkillSystem::GetLootSkills() const {
    return Where([](const SkillEntry& skill) { return IsExactly<LootSkillData>(skill.Data); });
}

SkillEntries SkillSystem::GetSkillSelection(std::uint32_t level) {
    SkillEntries offer = GetValidSkills(level);
    // Shuffling before the cut makes the choice random: of seven valid skills, any three may
    // remain. Loot comes in after the shuffle and keeps the configured order.
    Random::Shared().Shuffle(offer);
    if (offer.empty()) offer = GetLootSkills();
    if (offer.size() > MaxSkillDisplay) offer.resize(MaxSkillDisplay);

    // Must run before the list is replaced. As states are shared, a skill that is in both the old
    // and the new offer is no longer new in the one returned.
    for (const SkillEntry& shown : _lastShownSkills) shown.State->IsNew = false;
    _lastShownSkills = offer;
    return offer;
}

void SkillSystem::UpgradeFromLevelUp(const SkillState& state, std::uint32_t level) {
    const SkillEntry chosen = Upgrade(state);
    if (!chosen.Data) return;

    // Set before the event, so that its listeners already see this choice.
    LastSelectedSkill = chosen.State;
    OnSkillUpgraded.Raise(chosen, level);
}

SkillEntries SkillSystem::UpgradeRandomExistingSkills(int amount, std::uint32_t level) {
    SkillEntries records;
    while (std::ssize(records) < amount) {
        // Drawn up anew for every star, since the one before may have used up a skill, met an
        // evolution's condition or removed entries.
        SkillEntries candidates = GetUpgradableSkillsWithEvolution(level);
        if (candidates.empty()) candidates = GetLootSkills();
        if (candidates.empty()) break;

        // Refers to the local list, so it stays valid when the upgrade takes entries out of the
        // system's own.
        const SkillEntry& drawn = candidates[Random::Index(candidates.size())];
        UpgradeSkill(drawn);
        // A copy taken after the upgrade. A skill drawn twice from one star thus gives records
        // with 2 and 3; sharing its state would show 3 in both.
        const SkillState reached{.Id = drawn.State->Id, .IsNew = false, .StarLevel = drawn.State->StarLevel};
        records.push_back({drawn.Data, std::make_shared<SkillState>(reached)});
    }
    // The stars of one skill were drawn in rising order.
    std::ranges::stable_sort(records, {}, [](const SkillEntry& record) { return std::string_view(record.State->Id); });
    return records;
}

SkillEntries SkillSystem::GetUpgradableSkills() const {
    return Where([](const SkillEntry& skill) { return IsTaken(skill) && HasStarsToGain(skill); });
}

// An evolution is not taken before it is drawn, so its conditions decide. Other skills need a star
// already, so a chest opens no new passive or weapon skill.
SkillEntries SkillSystem::GetUpgradableSkillsWithEvolution(std::uint32_t level) const {
    return Where([&](const SkillEntry& skill) {
        if (!HasStarsToGain(skill)) return false;
        return IsExactly<EvolutionSkillData>(skill.Data) ? AreAllSkillConditionsMet(*skill.Data, level)
                                                         : IsTaken(skill);
    });
}

SkillEntry SkillSystem::Upgrade(const SkillState& state) {
    // Compared by address, not by id, so the state in a chest's record does not match.
    SkillEntry found = First([&](const SkillEntry& skill) { return skill.State.get() == &state; });
    UpgradeSkill(found);
    return found;
}

void SkillSystem::DebugSkillUpdate(std::string_view id) {
    UpgradeSkill(First([id](const SkillEntry& skill) { return skill.State->Id == id; }));
}

// No value means that the skill is not in the list, as after an evolution replaced it; 0 means
// that it is there but not taken.
std::optional<int> SkillSystem::StarLevelOf(std::string_view skillId) const {
    const SkillEntry found = First([skillId](const SkillEntry& skill) { return skill.State->Id == skillId; });
    return found.Data ? std::optional(found.State->StarLevel) : std::nullopt;
}

SkillEntries SkillSystem::GetActiveSkillLoadoutPanel() const {
    SkillEntries panel = GetUnlockedSkillsOfType<ActiveSkillData>();
    std::ranges::move(GetUnlockedSkillsOfType<PrimarySkillData>(), std::back_inserter(panel));
    std::ranges::move(GetUnlockedSkillsOfType<EvolutionSkillData>(), std::back_inserter(panel));
    return panel;
}

// Only the first star needs a free slot. With 4 of 4 weapon slots used, a held weapon can still
// gain stars but a new one is not offered. Active and primary skills share one count; evolutions
// and loot need no slot.
bool SkillSystem::HasSlotFor(const SkillEntry& skill) const {
    if (IsTaken(skill)) return true;
    if (IsExactly<PassiveSkillData>(skill.Data)) return _usedPassiveSlots < GetMaxPassiveSkillLoadoutSlots();
    if (As<WeaponSkillData>(skill.Data)) return _usedActiveSlots < GetMaxActiveSkillLoadoutSlots();
    return true;
}

// Keeps the skill chosen last out of the next offer, up to and including the configured level:
// with 10, it is still barred at level 10 and free from 11.
bool SkillSystem::IsBarredAsLastChoice(const SkillEntry& skill, std::uint32_t level) const {
    if (_skillsConfigData.AllowConsecutiveSkillUpgrades) return false;
    if (level > _skillsConfigData.AlwaysAllowConsecutiveAfterLevel) return false;
    return LastSelectedSkill && LastSelectedSkill->Id == skill.State->Id;
}

bool SkillSystem::AreAllSkillConditionsMet(const SkillData& skill, std::uint32_t level) const {
    // True for an empty list, so a skill without conditions passes.
    return std::ranges::all_of(skill.Conditions,
                               [&](const auto& condition) { return IsSkillConditionMet(condition.get(), level); });
}

// A kind of condition without a branch here counts as unmet and keeps its skill out of the offers,
// so a new kind needs its own line.
bool SkillSystem::IsSkillConditionMet(const ISkillCondition* condition, std::uint32_t level) const {
    if (const auto* upTo = As<MaxPlayerLevelCondition>(condition)) return upTo->IsConditionMet(level);
    if (const auto* from = As<MinPlayerLevelCondition>(condition)) return from->IsConditionMet(level);
    if (const auto* held = As<UnlockedSkillCondition>(condition)) return held->IsConditionMet(*this);
    if (const auto* worn = As<PrimaryWeaponSkillCondition>(condition)) return worn->IsConditionMet(PrimaryWeapon());
    return false;
}

// Asked of the controller each time, not stored, because skills can change the hero's weapons.
const Weapon::WeaponData* SkillSystem::PrimaryWeapon() const {
    const WeaponController* primary = _weaponsController->GetPrimary();
    return primary ? primary->Data() : nullptr;
}

}  // namespace Veskar::Mirel::Game
