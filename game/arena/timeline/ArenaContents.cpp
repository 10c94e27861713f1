#include "game/arena/timeline/ArenaContents.h"

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/arena/timeline/data/DropSequenceData.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/weapons/data/BonusDropData.h"
#include "game/combat/weapons/data/ModifierData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

/// Visits what each entry leads to. For one that leads nowhere it logs `complaint`, whose first place is the index.
template <class Entry, class Lead, class Visit, class... Names>
void ForEachPresent(const std::vector<Entry>& entries, Lead lead, Visit visit, std::string_view complaint,
                    const Names&... names) {
    for (std::size_t index = 0; index < entries.size(); ++index) {
        if (auto* present = std::invoke(lead, entries[index]))
            visit(*present);
        else
            Log::Error(Format(complaint, index, names...));
    }
}

constexpr std::identity k_itself;
constexpr const char* k_missingInArena = "Element at index: {0} is null for {1}, in arena: {2}";

template <class Modifier>
Modifier* FirstModifier(const IProjectileData& shot) {
    for (const auto& modifier : shot.Modifiers)
        if (IsExactly<Modifier>(modifier)) return static_cast<Modifier*>(modifier.get());
    return nullptr;
}

void AddWithReleased(IProjectileData& shot, std::vector<IProjectileData*>& found) {
    found.push_back(&shot);
    if (auto* modifier = FirstModifier<Weapons::Data::SubProjectileModifierData>(shot))
        for (auto& released : modifier->SubProjectiles) AddWithReleased(released.Projectile, found);
}

void Sort(DropData& drop, ArenaDrops& found) {
    (IsExactly<Enemies::ExperienceDrop>(&drop) ? found.Experience : found.Drops).push_back(&drop);
}

void GetNestedBreakableDrops(const DropData& drop, ArenaDrops& found) {
    const auto* crate = As<Drops::Data::BreakableDropData>(&drop);
    if (!crate) return;

    const auto add = [&](DropData& content) { found.Drops.push_back(&content); };
    ForEachPresent(crate->Drops, &Drops::Data::CollectWithChanceData::CollectData, add,
                   "Breakable nested drop at index: {0} is null for a {1}, Drops", crate->Name());
}

void GetDropSequence(const ArenaData& arena, ArenaDrops& found) {
    if (!arena.DropSequence) return Log::Error(Format("There is no drop sequence for arena : {0}", arena.Name()));

    const auto add = [&](DropData& drop) {
        Sort(drop, found);
        GetNestedBreakableDrops(drop, found);
    };
    ForEachPresent(arena.DropSequence->Drops, k_itself, add, k_missingInArena, "Drops", arena.Name());
}

void GetEnemyDrops(const ArenaData& arena, ArenaDrops& found) {
    const auto withEnemy = [](const ArenaEnemyData& entry) { return entry.Enemy ? &entry : nullptr; };
    const auto addDropsOf = [&](const ArenaEnemyData& entry) {
        ForEachPresent(
            entry.Drops, &StaticDrop::Drop, [&](DropData& drop) { Sort(drop, found); },
            "Element at index: {0} is null for {1}, list: Drops", entry.Enemy->Name());
    };
    ForEachPresent(arena.Enemies, withEnemy, addDropsOf, k_missingInArena, "Enemies", arena.Name());
}

void GetObjectiveDrops(const ArenaData& arena, ArenaDrops& found) {
    const auto addDropsOf = [&](const ObjectiveData& objective) {
        ForEachPresent(
            objective.Drops, &PositionDrop::Drop, [&](DropData& drop) { Sort(drop, found); },
            "Element at index: {0} is null for {1} drops, list: Drops", objective.Name());
    };
    ForEachPresent(arena.Objectives, k_itself, addDropsOf, k_missingInArena, "Objectives", arena.Name());
}

void GetWeaponDrops(const ArenaData& arena, const std::vector<WeaponData*>& otherWeapons, ArenaDrops& found) {
    const auto addDropsOf = [&](const WeaponData& weapon) {
        const auto* modifier = FirstModifier<Weapons::Data::BonusDropModifierData>(weapon);
        if (!modifier) return;
        for (const Weapons::Data::BonusDropData& bonus : modifier->Drops)
            for (const StaticDrop& entry : bonus.Drops) found.Drops.push_back(entry.Drop);
    };
    ForEachPresent(arena.Weapons, k_itself, addDropsOf, "Weapon at index: {0} is null for {1}", arena.Name());
    for (const WeaponData* weapon : otherWeapons) addDropsOf(*weapon);
}

}  // namespace

std::vector<WeaponData*> GetSquadWeapons(const std::vector<Squads::TrooperUpgrades>& squad) {
    std::vector<WeaponData*> weapons;
    for (const auto& [trooper, state] : squad) {
        if (!trooper) continue;
        for (const WeaponEquipData& entry : trooper->Weapons)
            if (entry.WeaponData) weapons.push_back(entry.WeaponData);
        if (state && state->WeaponUpgrade) weapons.push_back(state->WeaponUpgrade);
    }
    return weapons;
}

std::vector<IProjectileData*> GetAllProjectilesInArena(const ArenaData& arena,
                                                       const std::vector<WeaponData*>& otherWeapons) {
    std::vector<IProjectileData*> projectiles;
    const auto add = [&](WeaponData& weapon) { AddWithReleased(weapon, projectiles); };

    ForEachPresent(arena.Weapons, k_itself, add, "Weapon at index: {0} is null for a arena: {1}", arena.Name());
    for (const TrooperData* trooper : arena.Troopers) {
        if (!trooper || !trooper->HasWeapons) continue;
        ForEachPresent(trooper->Weapons, &WeaponEquipData::WeaponData, add,
                       "Weapon at index: {0} is null for a trooper: {1}", trooper->Name());
    }
    if (arena.DropSequence)
        for (const auto& entry : arena.DropSequence->Actions.Items())
            if (const auto* turret = As<TurretData>(entry.Item.Action); turret && turret->Weapon) add(*turret->Weapon);
    for (WeaponData* weapon : otherWeapons) add(*weapon);
    return projectiles;
}

ArenaDrops GetAllArenaDrops(const ArenaData& arena, const std::vector<WeaponData*>& otherWeapons) {
    ArenaDrops found;
    GetDropSequence(arena, found);
    GetEnemyDrops(arena, found);
    GetObjectiveDrops(arena, found);
    GetWeaponDrops(arena, otherWeapons, found);
    return found;
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
