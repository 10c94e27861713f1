#include "game/arena/squad/movement/FollowTransformMover.h"

#include "engine/animation/Animator.h"
#include "engine/physics/SmoothedMotion.h"
#include "game/arena/squad/movement/CharacterControllerCollisionDetector.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/enemies/EnemyTrap.h"
#include "game/combat/hero/CharacterAnimatorController.h"
#include "game/common/actors/OverlapNotifier.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

constexpr float k_EvadeDirection_Weight = 50;
constexpr unsigned k_maxCollisionCount = 30;
constexpr float k_directionalBias = 0.95f;  // two directions that agree more than this are parallel
constexpr float k_searchMargin = 1;         // metres: an enemy's collider need not reach down to its feet
constexpr std::size_t k_usualNearby = 256;

/// Mostly away from the danger. Where that is straight towards the target or straight back, a step aside.
Vector3 Swerve(Vector3 evade, Vector3 toTarget) {
    const Vector3 blend = (evade * k_EvadeDirection_Weight + toTarget).Normalised();
    return std::abs(Dot(toTarget, blend)) > k_directionalBias ? Cross(blend, Vector3::Up()).Normalised() : blend;
}

}  // namespace

FollowTransformMover::FollowTransformMover(const FollowTransformMoverData& data, CapsuleMover& characterController,
                                           Transform& toMove, float movementSpeed, EnemiesContainerData& enemies,
                                           EnemyTrapsContainerData& enemyTraps, Animator* animator,
                                           CharacterControllerCollisionDetector* collisionDetector)
    : _followTransformMoverData(data),
      _characterController(characterController),
      _interpolatedTransform(characterController.GetComponent<SmoothedMotion>()),
      _transform(toMove),
      _animator(animator),
      _movementSpeed(movementSpeed),
      _enemiesContainerData(enemies),
      _enemyTrapsContainerData(enemyTraps),
      _enemyLayers(LayerMask::Named({"Enemy", "FlockEnemy"})) {
    if (data.ShouldAvoidDamageZone) _nearby.reserve(k_usualNearby);
    if (collisionDetector)
        collisionDetector->OnCollisionDetected.Subscribe(this,
                                                         [this](const MoverTouch& hit) { _obstacle = hit.Normal; });
}

void FollowTransformMover::SetTarget(Transform* target) {
    if (target && target == _targetTransform.Get()) return;
    _targetTransform = target;
    _targetDistance = k_unmeasured;
}

void FollowTransformMover::SetPosition(const Transform& place) {
    if (!_characterController) return;
    _characterController->GetTransform().SetPosition(place.Position());
    if (_interpolatedTransform) _interpolatedTransform->Restart();
}

void FollowTransformMover::OnFixedUpdate(float deltaTime) {
    if (!_targetTransform || !_characterController) return;
    const Vector3 offset = (_targetTransform->Position() - _transform->Position()).Flat();
    _targetDistance = offset.Length();

    Vector3 direction = offset.Normalised();
    float speed = ApproachSpeed();
    if (_movingToBecomeUnstuckDirection) {
        direction = *_movingToBecomeUnstuckDirection;
        speed = _movementSpeed;
    } else if (const std::optional<Vector3> evade = GetEnemyEvadeDirection()) {
        direction = Swerve(*evade, direction);
        speed = _followTransformMoverData.EvadeSpeed;
    }

    _currentDirection = MoveTowards(_currentDirection, direction, _followTransformMoverData.MaxDistanceDelta);
    _input = offset * speed;
    UpdateAnimator();
    MoveBody(_currentDirection * (speed * deltaTime));
}

float FollowTransformMover::ApproachSpeed() const {
    const FollowTransformMoverData& data = _followTransformMoverData;
    if (_targetDistance <= data.StopDistance) return 0;
    return _targetDistance <= data.SlowdownDistance ? _movementSpeed * data.SlowDownSpeedModifier : _movementSpeed;
}

std::optional<Vector3> FollowTransformMover::GetEnemyEvadeDirection() {
    if (!_followTransformMoverData.ShouldAvoidDamageZone) return std::nullopt;
    const float reach = _followTransformMoverData.EvadeDistanceFromEnemies;
    const Vector3 position = _transform->Position();
    Vector3 sum;
    int count = 0;
    const auto consider = [&](const Component& danger) {
        const Vector3 place = danger.GetTransform().Position();
        if (!danger.GetObject().IsActive() || Distance(place, position) >= reach) return;
        sum += place;
        ++count;
    };

    // The registry may hold ten thousand; the physics knows the few that are near.
    OverlapNotifier(_transform, _enemyLayers).TryOverlap(reach + k_searchMargin, _nearby);
    for (const Collider* collider : _nearby)
        if (Enemy* enemy = collider->GetComponent<Enemy>(); _enemiesContainerData.Contains(enemy)) consider(*enemy);
    for (const Ref<Enemies::EnemyTrap>& trap : _enemyTrapsContainerData.Find()) consider(*trap);

    if (count == 0) return std::nullopt;
    return (position - sum / static_cast<float>(count)).Normalised();
}

void FollowTransformMover::UpdateAnimator() const {
    if (!_animator) return;
    _animator->SetBool(CharacterAnimatorController::Running, _input.SquaredLength() > 0);
    _animator->SetFloat(CharacterAnimatorController::HorizontalInput, _input.x);
    _animator->SetFloat(CharacterAnimatorController::VerticalInput, _input.z);
}

void FollowTransformMover::MoveBody(Vector3 way) {
    _obstacle.reset();
    _characterController->Move(way);
    _transform->SetPosition(_transform->Position().Flat());

    // A detour ends by itself: along the arena's wall it would lead away for ever.
    if (_obstacle && !_movingToBecomeUnstuckDirection) {
        if (++_collisionCount == k_maxCollisionCount) _movingToBecomeUnstuckDirection = WayAround(*_obstacle);
    } else if (_collisionCount > 0 && --_collisionCount == 0) {
        _movingToBecomeUnstuckDirection.reset();
    }
}

Vector3 FollowTransformMover::WayAround(Vector3 obstacle) const {
    const Vector3 alongObstacle = Cross(obstacle, Vector3::Up());
    return Dot(alongObstacle, _currentDirection) < 0 ? -alongObstacle : alongObstacle;
}

}  // namespace Veskar::Mirel::Game::Squads
