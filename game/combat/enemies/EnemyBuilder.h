#pragma once

// Makes a pooled enemy out of its data, once: the template with all the components, observers and modes that it keeps
// through its lives. Its row in the pools' item builder:
//
//     items.ForExactly<EnemyData>([&](EnemyData& data) { return enemyBuilder.Build(data); });
//
// A death is told in this order: it leaves the enemies' registry, sounds, the effect, back to the pool, drops, and
// what its modifiers leave.

#include "game/combat/drops/DropSpawner.h"
#include "game/combat/enemies/Enemy.h"
#include "game/combat/weapons/WeaponController.h"

namespace Veskar::Mirel::Game {
struct EnemiesContainerData;
struct UnitsContainerData;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Services {
class TimeScaleService;
}

namespace Veskar::Mirel::Game::UI::Data {
struct DamageIndicatorData;
}

namespace Veskar::Mirel::Game::Enemies {

struct IEnemyTelemetry;

/// What enemies need of the arena. All of it outlives them; those that are pointers may be left out.
struct EnemyServices {
    IPoolingService& Pooling;
    const View::IViewBoundsProvider& ViewBounds;
    Framework::Audio::IAudioService* Audio = nullptr;
    IIndicatorService* Indicators = nullptr;
    Services::TimeScaleService* TimeScale = nullptr;
    UI::Data::DamageIndicatorData* DamageIndicators = nullptr;  // the floating numbers
    IEnemyTelemetry* Telemetry = nullptr;
};

class EnemyBuilder {
public:
    /// Loads the registries of units, targets and enemies.
    explicit EnemyBuilder(const EnemyServices& services);

    /// Null, with an error in the log, when its template is missing. Throws for a damage or state description that is
    /// missing or of an unknown class, and leaves nothing behind.
    Enemy* Build(EnemyData& data) const;

private:
    Enemy& Assemble(EnemyData& data, EnemyView& view) const;
    Target& JoinRegistries(SceneObject& root, TargetTag tag) const;
    void SubscribeObservers(Enemy& enemy, const std::shared_ptr<EnemyDropController>& dropController) const;
    void SubscribeKillCounts(Enemy& enemy) const;
    FSM::EnemyStateMachine& BuildStateMachine(const EnemyData& data, EnemyView& view) const;
    WeaponServices ForWeapons() const { return {_services.Pooling, _services.ViewBounds, _services.Audio}; }

    EnemyServices _services;
    DropSpawner _dropSpawner;
    UnitsContainerData* _units;
    TargetContainerData* _targets;
    EnemiesContainerData* _enemies;
};

}  // namespace Veskar::Mirel::Game::Enemies

namespace Veskar::Mirel::Game {
using Enemies::EnemyBuilder;
using Enemies::EnemyServices;
}  // namespace Veskar::Mirel::Game
