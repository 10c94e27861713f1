#include "game/arena/timeline/PoolingConfig.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/arena/timeline/ArenaContents.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/arena/timeline/data/DropSequenceData.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/feedback/DamageIndicatorData.h"

namespace Veskar::Mirel::Services::Config {
namespace {

using Game::ArenaData;

template <class Data>
void TryAddPoolData(const std::vector<Data*>& collection, std::string_view name, const PoolBehaviour& behaviour,
                    PoolBehaviours& behaviours) {
    for (std::size_t index = 0; index < collection.size(); ++index) {
        if (collection[index])
            behaviours.try_emplace(collection[index], behaviour);
        else
            Log::Error(Format("Element at index: {0} is null for {1}", index, name));
    }
}

void AddEnemies(const ArenaData& arena, const GlobalPoolBehaviourConfig& config, PoolBehaviours& behaviours) {
    for (const auto& entry : arena.Enemies) {
        // A missing one is reported with the drops.
        if (!entry.Enemy) continue;

        const PoolBehaviour* behaviour = config.GetEnemyPoolBehaviour(entry.Enemy->Tag);
        if (!behaviour) {
            Log::Error(Format("No pool behaviour found for {0}", entry.Enemy->Tag));
            continue;
        }
        for (Game::VfxData* effect : {entry.Enemy->HitVfxData, entry.Enemy->DeathVfxData})
            if (effect) behaviours.try_emplace(effect, config.OptionalVFXPoolBehaviour);
        behaviours.try_emplace(entry.Enemy, *behaviour);
    }
}

void AddNumbers(Game::DamageIndicatorData& numbers, const GlobalPoolBehaviourConfig& config,
                PoolBehaviours& behaviours) {
    behaviours.try_emplace(&numbers.DefaultIndicator, config.DamageTextPoolBehaviour);
    for (auto& [category, style] : numbers.AdvantageIndicators)
        behaviours.try_emplace(&style, config.AdvantageIndicatorPoolBehaviour);
}

void AddActions(const ArenaData& arena, const GlobalPoolBehaviourConfig& config, PoolBehaviours& behaviours) {
    if (!arena.DropSequence) return;
    for (const auto& entry : arena.DropSequence->Actions.Items())
        if (entry.Item.Action) behaviours.try_emplace(entry.Item.Action, config.ActionsPoolBehaviour);
}

}  // namespace

const PoolBehaviour* GlobalPoolBehaviourConfig::GetEnemyPoolBehaviour(Game::TargetTag enemyType) const {
    for (const auto& behaviour : EnemyPoolBehaviour)
        if (behaviour.EnemyTag == enemyType) return &behaviour;
    return nullptr;
}

PoolingConfig::PoolingConfig(const ArenaData& arenaData, const GlobalPoolBehaviourConfig& config,
                             Game::DamageIndicatorData& damageIndicatorData,
                             const std::vector<Game::WeaponData*>& skillWeapons,
                             const std::vector<Game::Squads::TrooperUpgrades>& squad) {
    std::vector<Game::WeaponData*> otherWeapons = Game::GameplaySequencing::GetSquadWeapons(squad);
    otherWeapons.insert(otherWeapons.end(), skillWeapons.begin(), skillWeapons.end());

    TryAddPoolData(Game::GameplaySequencing::GetAllProjectilesInArena(arenaData, otherWeapons), "projectiles",
                   config.ProjectilePoolBehaviour, _behaviours);
    AddEnemies(arenaData, config, _behaviours);

    const auto [drops, experience] = Game::GameplaySequencing::GetAllArenaDrops(arenaData, otherWeapons);
    TryAddPoolData(drops, "drops", config.DropsPoolBehaviour, _behaviours);
    TryAddPoolData(experience, "experience", config.ExperiencePoolBehaviour, _behaviours);

    TryAddPoolData(arenaData.Objectives, "objectives", config.ObjectivePoolBehaviour, _behaviours);
    AddNumbers(damageIndicatorData, config, _behaviours);
    AddActions(arenaData, config, _behaviours);
    for (const auto& [trooper, state] : squad)
        if (trooper && trooper->HitVfxData)
            _behaviours.try_emplace(trooper->HitVfxData, config.OptionalVFXPoolBehaviour);
}

}  // namespace Veskar::Mirel::Services::Config
