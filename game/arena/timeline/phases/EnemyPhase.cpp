#include "game/arena/timeline/phases/EnemyPhase.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/arena/timeline/Lookups.h"
#include "game/combat/enemies/data/EnemyData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

bool EnemyPhase::HasEnemy() {
    if (_start.Setting.Arena->FindEnemy(_data.EnemyIndex)) return true;
    if (!std::exchange(_hasComplained, true)) Log::Error(MissingEnemyMessage(_data.EnemyIndex));
    return false;
}

std::string EnemyPhase::MissingEnemyMessage(int enemyIndex) const {
    return Format("No enemy found for phase: {0} index: {1}", ClassNameOf(&_data), enemyIndex);
}

Enemy* EnemyPhase::Spawn(Vector3 position, std::optional<int> layer, std::optional<Vector3> direction) {
    const ArenaEnemyData& entry = EnemyEntry();
    Enemy* enemy = _start.Setting.Spawner->Spawn(*entry.Enemy, &_data, &entry.Drops, position,
                                                 layer.value_or(entry.Enemy->Layer), direction);
    if (!enemy) return nullptr;

    // Up to the walls, before which the camera's own bounds end.
    const Ref<Transform>& hero = _start.Setting.Player;
    if (hero && Bounds::FromSize(hero->Position(), _start.Setting.ViewBounds.CameraSize()).Contains(position))
        enemy->Rise();
    if (_data.ShouldBeCulled && _start.Culling) _start.Culling->Cull(*enemy);
    return enemy;
}

void TimedEnemyPhase::SetDuration(float timestamp) {
    const float untilNextItem = timestamp - _start.Timestamp;
    if (_duration - _timer < untilNextItem) _duration += untilNextItem;
}

bool TimedEnemyPhase::Advance(float deltaTime) {
    _timer += deltaTime;
    if (_timer > _duration) Complete();
    return !IsCompleted();
}

bool TimedEnemyPhase::TakeTurn() {
    if (_timer <= _nextSpawnTime) return false;
    _nextSpawnTime = _timer + _spawnInterval;
    return true;
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
