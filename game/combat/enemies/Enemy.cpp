#include "game/combat/enemies/Enemy.h"

#include "engine/physics/Collider.h"
#include "game/combat/enemies/EnemyView.h"
#include "game/combat/enemies/data/EnemyData.h"

namespace Veskar::Mirel::Game::Enemies {

void Enemy::Initialise(EnemyParts parts) {
    _parts = std::move(parts);
    _moverFactory = MoverFactory(_parts.Data->MoverData.get());
    _position = GetTransform().Position();
}

void Enemy::Reset() {
    Stop();
    _mover = StaticMover();
}

void Enemy::Acquire() {
    _parts.View->Acquire();
    if (_parts.Collider) _parts.Collider->SetEnabled(true);
    PoolItem::Acquire();
}

void Enemy::OnReturning() {
    _parts.View->Reset();
    Stop();
}

void Enemy::Translate(Vector3 position) {
    Stop();
    GetTransform().SetPosition(position);
    _position = position;
    _parts.Target->RefreshPosition();
}

const Asset* Enemy::BonusDropKey() const {
    return _parts.Data;
}

void Enemy::OnPhysicsStep() {
    Transform& transform = GetTransform();
    std::visit([&](auto& mover) { mover.OnFixedUpdate(*_parts.Body, transform); }, _mover);
    _position = transform.Position();
}

}  // namespace Veskar::Mirel::Game::Enemies
