#pragma once

// Which pools an arena needs, and how large: for all that a run of it can bring, so that none is made while it is
// played. They are made in this order: weapons, enemies with their effects, drops, objectives, floating numbers, squad
// actions, troopers' effects. The first kind that names a definition decides its behaviour. What is missing in the data
// is logged and left out.

#include <vector>

#include "engine/assets/Asset.h"
#include "game/arena/troopers/SquadMemberUpgradeState.h"
#include "game/combat/setup/PoolPlan.h"
#include "game/common/actors/Target.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
struct ArenaData;
}
namespace Veskar::Mirel::Game::Weapon {
struct WeaponData;
}
namespace Veskar::Mirel::Game::UI::Data {
struct DamageIndicatorData;
}

namespace Veskar::Mirel::Services::Config {

struct EnemyPoolBehaviour : PoolBehaviour {
    Game::TargetTag EnemyTag = Game::TargetTag::Undefined;

    ORVANE_MEMBERS(EnemyPoolBehaviour, (PoolBehaviour), EnemyTag)
};

struct GlobalPoolBehaviourConfig : Asset {
    static constexpr const char* ResourcePath = "Data/Arena/GlobalPoolBehaviourConfig";

    /// The first for that tag; null when there is none.
    const PoolBehaviour* GetEnemyPoolBehaviour(Game::TargetTag enemyType) const;

    PoolBehaviour ExperiencePoolBehaviour;
    PoolBehaviour DamageTextPoolBehaviour;
    PoolBehaviour DropsPoolBehaviour;
    PoolBehaviour ProjectilePoolBehaviour;
    PoolBehaviour ObjectivePoolBehaviour;    // never `Steal`: an objective is used once
    PoolBehaviour RequiredVFXPoolBehaviour;  // not read
    PoolBehaviour OptionalVFXPoolBehaviour;  // of enemies and troopers that are hit or die
    PoolBehaviour AdvantageIndicatorPoolBehaviour;
    PoolBehaviour ActionsPoolBehaviour;
    std::vector<Config::EnemyPoolBehaviour> EnemyPoolBehaviour;

    ORVANE_MEMBERS(GlobalPoolBehaviourConfig, (Asset), ExperiencePoolBehaviour, DamageTextPoolBehaviour,
                   DropsPoolBehaviour, ProjectilePoolBehaviour, ObjectivePoolBehaviour, RequiredVFXPoolBehaviour,
                   OptionalVFXPoolBehaviour, AdvantageIndicatorPoolBehaviour, ActionsPoolBehaviour, EnemyPoolBehaviour)
};

/// All that these troopers may carry, with the better weapons that they have bought.
std::vector<Game::Weapon::WeaponData*> GetSquadWeapons(const std::vector<Game::Squads::TrooperUpgrades>& squad);

class PoolingConfig final : public Game::PoolPlan {
public:
    /// The hero can gain `heroWeapons`, and call any of the `squad`, in every arena: none has to list them.
    PoolingConfig(const Game::GameplaySequencing::ArenaData& arena, const GlobalPoolBehaviourConfig& config,
                  Game::UI::Data::DamageIndicatorData& numbers,
                  const std::vector<Game::Weapon::WeaponData*>& heroWeapons = {},
                  const std::vector<Game::Squads::TrooperUpgrades>& squad = {});
};

}  // namespace Veskar::Mirel::Services::Config

namespace Veskar::Mirel::Game {
using Mirel::Services::Config::GetSquadWeapons;
using Mirel::Services::Config::GlobalPoolBehaviourConfig;
using Mirel::Services::Config::PoolingConfig;
}  // namespace Veskar::Mirel::Game
