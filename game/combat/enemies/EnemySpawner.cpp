#include "game/combat/enemies/EnemySpawner.h"

#include "game/combat/damage/DamageDealer.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/enemies/EnemyDropController.h"
#include "game/combat/enemies/IEnemyTelemetry.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/enemies/fsm/EnemyStateMachine.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

/// An enemy that cannot be made ready is not left standing about.
template <class Prepare>
void ReturnOnFailure(Enemy& enemy, Prepare prepare) {
    try {
        prepare();
    } catch (...) {
        enemy.Return();
        throw;
    }
}

}  // namespace

EnemySpawner::EnemySpawner(IPoolingService& poolingService, TargetContainerData& targets,
                           const Stat& playerMovementSpeed, EnemiesContainerData& enemies, IEnemyTelemetry* telemetry)
    : _poolingService(poolingService), _prey{targets, playerMovementSpeed}, _enemies(enemies), _telemetry(telemetry) {}

Enemy* EnemySpawner::Spawn(EnemyData& data, const GameplaySequencing::IEnemyPhaseData* phaseData,
                           const std::vector<StaticDrop>* drops, Vector3 position, int layer,
                           std::optional<Vector3> direction) {
    Enemy* enemy = Take(data, drops, position, layer);
    if (!enemy) return nullptr;

    ReturnOnFailure(*enemy, [&] {
        if (FSM::EnemyStateMachine* stateMachine = enemy->StateMachine()) stateMachine->Setup();
        if (!enemy->StateMachine() || data.MoverData)
            enemy->SetMover(enemy->Movers().GetProvider(phaseData, enemy->GetBody(), _prey, direction));
    });
    _enemies.Add(enemy);
    if (_telemetry) _telemetry->TrackEnemySpawn(data);
    return enemy;
}

Enemy* EnemySpawner::Spawn(EnemyData& data, const std::vector<StaticDrop>* drops, Vector3 position, int layer,
                           bool isEnabled, TargetContainerData& targets) {
    Enemy* enemy = Take(data, drops, position, layer);
    if (!enemy) return nullptr;

    enemy->GetObject().SetActive(isEnabled);
    if (enemy->StateMachine()) return enemy;

    ReturnOnFailure(*enemy, [&] {
        enemy->SetMover(enemy->Movers().GetProvider(enemy->GetBody(), {targets, _prey.PlayerMovementSpeed}));
    });
    return enemy;
}

Enemy* EnemySpawner::Take(EnemyData& data, const std::vector<StaticDrop>* drops, Vector3 position, int layer) {
    Enemy* enemy = _poolingService.Get<Enemy>(&data);
    if (!enemy) return nullptr;

    enemy->Translate(position);
    enemy->GetDamageDealer().Reset();
    enemy->GetDamageReceiver().SetMaxHealth(data.Health);
    enemy->DropController().SetDrop(drops);
    enemy->GetObject().SetLayer(layer);
    return enemy;
}

}  // namespace Veskar::Mirel::Game::Enemies
