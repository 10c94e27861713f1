/*
 * Runs the lives of a pooled enemy: taken out, perhaps rising from the ground, moved by its mover,
 * and returned. While `_secondsToRise` is above 0 a step only climbs, and the mover waits.
 * `Initialise` must come before all else, since the other methods use the parts without asking
 * whether they are there, save for the collider and the state machine.
 */
#include "game/combat/enemies/Enemy.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "engine/physics/Collider.h"
#include "game/combat/enemies/EnemyView.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/enemies/fsm/EnemyStateMachine.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/actors/ContainerEntity.h"
#include "game/common/effects/VfxTrigger.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

constexpr float k_riseSeconds = 0.6f;  // half a second to step aside, and a little more
constexpr const char* k_riseEffect = "Prefabs/Effects/SandRing";

}  // namespace

void Enemy::Initialise(EnemyParts parts) {
    _parts = std::move(parts);
    _moverFactory = MoverFactory(_parts.Data->MoverData.get());
    _position = GetTransform().Position();
    // This is the full size that `ShowRisen` scales from, so it has to be read before the first
    // rise.
    _size = GetTransform().LocalScale();
    _riseEffect = Assets::Load<Template>(k_riseEffect);
}

void Enemy::Reset() {
    Stop();
    // Without a new mover the old one could set the body going again at the next step.
    _mover = StaticMover();
}

void Enemy::Acquire() {
    _parts.View->Acquire();
    SetFighting(true);  // it may have left while it rose, or as the boss of an objective that was done with it
    PoolItem::Acquire();
}

// Call it after `Acquire`, which would switch fighting back on, and after `Translate`, since the
// effect plays at `_position`.
void Enemy::Rise() {
    SetFighting(false);
    _secondsToRise = k_riseSeconds;
    ShowRisen(0);
    if (_riseEffect) VfxTrigger::Play(*_riseEffect, {.Position = _position});
}

void Enemy::ClimbOn() {
    _secondsToRise -= Clock::StepLength;
    if (!Clock::HasReached(0, _secondsToRise)) return ShowRisen(1 - _secondsToRise / k_riseSeconds);

    _secondsToRise = 0;
    ShowRisen(1);
    SetFighting(true);
    // The state machine is enabled by the line above before it is set up.
    if (_parts.StateMachine) _parts.StateMachine->Setup();
}

void Enemy::ShowRisen(float share) {
    // Share 0.5 gives 0.95, the peak is about 1.09 near share 0.78, and share 1 ends at 1.
    const float height = share * (2.8f - 1.8f * share);  // a little too tall, before it settles
    GetTransform().SetLocalScale(Scaled(_size, Lerp({0.5f, 0.05f, 0.5f}, Vector3::One(), height)));
}

void Enemy::SetFighting(bool isFighting) {
    if (_parts.Collider) _parts.Collider->SetEnabled(isFighting);
    _parts.Entity->SetEnabled(isFighting);
    if (_parts.StateMachine) _parts.StateMachine->SetEnabled(isFighting);
    // This holds only for switching on. Switching off reaches every weapons controller, whatever
    // state the machine is in.
    if (isFighting && _parts.StateMachine) return;  // its states know which weapons are theirs

    GetObject().ForEachComponent<ActorWeaponsController>([&](auto& weapons) { weapons.SetEnabled(isFighting); });
}

void Enemy::OnReturning() {
    _parts.View->Reset();
    Stop();
    // Otherwise an enemy that left while rising would go on climbing in its next life.
    _secondsToRise = 0;
}

void Enemy::Translate(Vector3 position) {
    Stop();
    GetTransform().SetPosition(position);
    // The copy is set by hand, because the next step would renew it too late for a culling check
    // before then.
    _position = position;
    _parts.Target->RefreshPosition();
}

const Asset* Enemy::BonusDropKey() const {
    // Enemies made from the same data asset share one key.
    return _parts.Data;
}

void Enemy::OnPhysicsStep() {
    if (_secondsToRise > 0) return ClimbOn();

    Transform& transform = GetTransform();
    std::visit([&](auto& mover) { mover.OnFixedUpdate(*_parts.Body, transform); }, _mover);
    _position = transform.Position();
}

}  // namespace Veskar::Mirel::Game::Enemies
