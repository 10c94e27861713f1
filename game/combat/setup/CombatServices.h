#pragma once

// The one place where the parts of a fight are put together: it knows how to build enemies, shots, drops, floating
// numbers and effects for the pools, and how to bring enemies and drops into play. A scene sets it up like this:
//
//     CombatServices combat({.Pooling = pools, .ViewBounds = view, .Audio = audio, .Player = player});
//     combat.Items()->For<ObjectiveData>(...);   // whatever else the scene pools
//     pools->Set(config, combat.Items(), timeScale);
//     pools->Initialise();
//
// For as long as it lives, `ServicesData` leads to its pools and its audio, so make it before the hero is initialised.

#include <memory>

#include "game/combat/drops/DropSpawner.h"
#include "game/combat/enemies/EnemySpawner.h"
#include "game/combat/pickups/PickupServices.h"
#include "game/common/pooling/PoolItemBuilder.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Mirel::Game::Services {
class TimeScaleService;
}

namespace Veskar::Mirel::Game {

struct ISkillsProvider;
struct ServicesData;

/// What a fight needs of its scene. All of it outlives the fight; all but the first two may be left out.
struct CombatSetting {
    std::shared_ptr<IPoolingService> Pooling;
    const IViewBoundsProvider& ViewBounds;
    std::shared_ptr<Framework::Audio::IAudioService> Audio;
    Ref<Game::Player> Player;  // without him pick-ups do nothing, and enemies slow down to a hero's usual pace
    Services::TimeScaleService* TimeScale = nullptr;
    IIndicatorService* Indicators = nullptr;
    const ISkillsProvider* Skills = nullptr;
    ICurrencyRewards* Rewards = nullptr;
    IGearRewards* GearRewards = nullptr;
    ISquadProvider* Squad = nullptr;
    Enemies::IEnemyTelemetry* EnemyTelemetry = nullptr;
    IPickupTelemetry* PickupTelemetry = nullptr;
    bool ShowsNumbers = true;
};

class CombatServices {
public:
    using PoolItemBuilder = Mirel::Services::Pooling::PoolItemBuilder;

    explicit CombatServices(const CombatSetting& setting);
    ~CombatServices();
    CombatServices(const CombatServices&) = delete;
    CombatServices& operator=(const CombatServices&) = delete;

    /// For the pooling service. Its rows must not be asked to build once this is gone.
    const std::shared_ptr<PoolItemBuilder>& Items() const { return _items; }

    EnemySpawner& GetEnemySpawner() { return _enemySpawner; }
    DropSpawner& GetDropSpawner() { return _dropSpawner; }
    TargetContainerData& Targets() const { return _targets; }
    EnemiesContainerData& EnemiesContainer() const { return _enemies; }

private:
    void AddRows(const CombatSetting& setting);

    std::shared_ptr<IPoolingService> _pooling;
    Ref<ServicesData> _servicesData;
    TargetContainerData& _targets;
    EnemiesContainerData& _enemies;
    Stat _usualHeroSpeed = 5;
    DropSpawner _dropSpawner;
    EnemySpawner _enemySpawner;
    std::shared_ptr<PoolItemBuilder> _items = std::make_shared<PoolItemBuilder>();
};

}  // namespace Veskar::Mirel::Game
