#include "game/arena/timeline/PoolingConfig.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/arena/timeline/data/DropSequenceData.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "game/combat/setup/ForEachPresent.h"

namespace Veskar::Mirel::Services::Config {
namespace {

using Game::ActionData;
using Game::DropData;
using Game::EnemyData;
using Game::ForEachPresent;
using Game::ObjectiveData;
using Game::WeaponData;
using Game::GameplaySequencing::ArenaData;
using Game::GameplaySequencing::ArenaEnemyData;

/// What a run can bring, apart from what that asks for in its turn.
struct Contents {
    std::vector<WeaponData*> Weapons;
    std::vector<EnemyData*> Enemies;
    std::vector<DropData*> Drops;
    std::vector<ActionData*> Actions;
};

constexpr std::identity k_itself;
constexpr const char* k_missingInArena = "Element at index: {0} is null for {1}, in arena: {2}";

void AddWeapons(const ArenaData& arena, Contents& found) {
    const auto add = [&](WeaponData& weapon) { found.Weapons.push_back(&weapon); };
    ForEachPresent(arena.Weapons, k_itself, add, "Weapon at index: {0} is null for a arena: {1}", arena.Name());
    for (const Game::TrooperData* trooper : arena.Troopers) {
        if (!trooper || !trooper->HasWeapons) continue;
        ForEachPresent(trooper->Weapons, &Game::WeaponEquipData::WeaponData, add,
                       "Weapon at index: {0} is null for a trooper: {1}", trooper->Name());
    }
}

void AddDropSequence(const ArenaData& arena, Contents& found) {
    if (!arena.DropSequence) return Log::Error(Format("There is no drop sequence for arena : {0}", arena.Name()));
    ForEachPresent(
        arena.DropSequence->Drops, k_itself, [&](DropData& drop) { found.Drops.push_back(&drop); }, k_missingInArena,
        "Drops", arena.Name());
}

/// With what they leave.
void AddEnemies(const ArenaData& arena, Contents& found) {
    const auto addEnemy = [&](const ArenaEnemyData& entry) {
        found.Enemies.push_back(entry.Enemy);
        ForEachPresent(
            entry.Drops, &Game::StaticDrop::Drop, [&](DropData& drop) { found.Drops.push_back(&drop); },
            "Element at index: {0} is null for {1}, list: Drops", entry.Enemy->Name());
    };
    const auto withEnemy = [](const ArenaEnemyData& entry) { return entry.Enemy ? &entry : nullptr; };
    ForEachPresent(arena.Enemies, withEnemy, addEnemy, k_missingInArena, "Enemies", arena.Name());
}

/// With its units.
void AddGoal(const ObjectiveData& goal, Contents& found) {
    namespace Units = Game::Objectives::Configuration;
    const auto addWeapons = [&](const std::vector<WeaponData*>& weapons) {
        found.Weapons.insert(found.Weapons.end(), weapons.begin(), weapons.end());
    };
    ForEachPresent(
        goal.Drops, &Game::GameplaySequencing::PositionDrop::Drop,
        [&](DropData& drop) { found.Drops.push_back(&drop); },
        "Element at index: {0} is null for {1} drops, list: Drops", goal.Name());
    if (const auto* eggs = As<Veskar::Game::Scene::Main::Objectives::EggCoreObjectiveData>(goal.Objective))
        addWeapons(eggs->Weapons);
    for (const auto& [guid, unit] : goal.EntitiesData()) {
        if (const auto* shooter = As<Units::UnitWithWeaponWithHealthAndChildrenData>(unit))
            addWeapons(shooter->WeaponsData.Weapons);
        if (const auto* boss = As<Units::UnitMiniBossData>(unit)) found.Enemies.push_back(boss->Boss);
    }
}

/// The work that the arena offers, and what single slots of its ground and goals hold.
void AddActions(const ArenaData& arena, Contents& found) {
    if (!arena.DropSequence || arena.DropSequence->Actions.Items().empty()) return;  // then all slots stay empty

    const auto add = [&](ActionData* action) {
        if (!action) return;
        found.Actions.push_back(action);
        if (const auto* turret = As<Game::TurretData>(action)) found.Weapons.push_back(turret->Weapon);
        if (const auto* work = As<Game::ProgressableData>(action))
            found.Drops.insert(found.Drops.end(), work->DropData.Drops.begin(), work->DropData.Drops.end());
    };
    const auto addSlots = [&](const SceneObject& place) {
        for (const Game::ActionSlot* slot : place.GetComponentsInChildren<Game::ActionSlot>())
            if (!slot->IsRandom) add(As<ActionData>(slot->Action));
    };
    for (const auto& entry : arena.DropSequence->Actions.Items()) add(entry.Item.Action);
    if (const auto* ground = arena.ArenaType ? arena.ArenaType->ChunkControllerData() : nullptr)
        for (const Ref<Game::Chunk>& chunk : ground->GetChunks())
            if (chunk) addSlots(chunk->GetObject());
    for (const ObjectiveData* goal : arena.Objectives)
        if (const auto* place = goal ? Assets::Load<Template>(goal->PrefabPath) : nullptr) addSlots(place->Root());
}

}  // namespace

const PoolBehaviour* GlobalPoolBehaviourConfig::GetEnemyPoolBehaviour(Game::TargetTag enemyType) const {
    for (const auto& behaviour : EnemyPoolBehaviour)
        if (behaviour.EnemyTag == enemyType) return &behaviour;
    return nullptr;
}

std::vector<WeaponData*> GetSquadWeapons(const std::vector<Game::Squads::TrooperUpgrades>& squad) {
    std::vector<WeaponData*> weapons;
    for (const auto& [trooper, state] : squad) {
        if (!trooper) continue;
        for (const Game::WeaponEquipData& entry : trooper->Weapons) weapons.push_back(entry.WeaponData);
        if (state) weapons.push_back(state->WeaponUpgrade);
    }
    std::erase(weapons, nullptr);
    return weapons;
}

PoolingConfig::PoolingConfig(const ArenaData& arena, const GlobalPoolBehaviourConfig& config,
                             Game::DamageIndicatorData& numbers, const std::vector<WeaponData*>& heroWeapons,
                             const std::vector<Game::Squads::TrooperUpgrades>& squad) {
    ForShots = config.ProjectilePoolBehaviour;
    ForEffects = config.OptionalVFXPoolBehaviour;
    ForDrops = config.DropsPoolBehaviour;

    Contents found;
    AddWeapons(arena, found);
    AddDropSequence(arena, found);
    AddEnemies(arena, found);
    ForEachPresent(
        arena.Objectives, k_itself, [&](const ObjectiveData& goal) { Guarded([&] { AddGoal(goal, found); }); },
        k_missingInArena, "Objectives", arena.Name());
    AddActions(arena, found);
    for (const auto& weapons : {GetSquadWeapons(squad), heroWeapons})
        found.Weapons.insert(found.Weapons.end(), weapons.begin(), weapons.end());
    std::erase(found.Weapons, nullptr);

    for (WeaponData* weapon : found.Weapons) AddShotAndReleased(*weapon, ForShots);
    for (EnemyData* enemy : found.Enemies) {
        if (!enemy) continue;
        if (const PoolBehaviour* behaviour = config.GetEnemyPoolBehaviour(enemy->Tag))
            AddEnemy(*enemy, *behaviour);
        else
            Log::Error(Format("No pool behaviour found for {0}", enemy->Tag));
    }

    const auto isExperience = [](DropData* drop) { return IsExactly<Game::Enemies::ExperienceDrop>(drop); };
    for (DropData* drop : found.Drops)
        if (drop && !isExperience(drop)) AddDrop(*drop, ForDrops);
    for (const WeaponData* weapon : found.Weapons) AddBonusDrops(*weapon);
    for (DropData* drop : found.Drops)
        if (isExperience(drop)) AddDrop(*drop, config.ExperiencePoolBehaviour);

    ForEachPresent(
        arena.Objectives, k_itself, [&](ObjectiveData& goal) { Add(&goal, config.ObjectivePoolBehaviour); },
        "Element at index: {0} is null for objectives");
    Add(&numbers.DefaultIndicator, config.DamageTextPoolBehaviour);
    AddNumbers(numbers, config.AdvantageIndicatorPoolBehaviour);
    for (ActionData* action : found.Actions) Add(action, config.ActionsPoolBehaviour);
    for (const auto& [trooper, state] : squad)
        if (trooper) Add(trooper->HitVfxData, ForEffects);
}

}  // namespace Veskar::Mirel::Services::Config
