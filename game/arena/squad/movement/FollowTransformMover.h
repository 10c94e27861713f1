#pragma once

// Walks a trooper's body towards a transform, in physics steps. It slows down near the target and stops at it, may
// swerve away from enemies and their traps, and walks around what it keeps running into.
//
// A trooper has one for the formation and one for each ability, all over the same body. Only that of his present state
// is stepped.

#include <limits>
#include <optional>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Layers.h"
#include "game/arena/troopers/FollowTransformMoverData.h"
#include "game/common/actors/Updateable.h"

namespace Orvane {
class Animator;
class CapsuleMover;
class Collider;
class SmoothedMotion;
class Transform;
}  // namespace Orvane

namespace Veskar::Mirel::Game {
struct EnemiesContainerData;
struct EnemyTrapsContainerData;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Squads {

class CharacterControllerCollisionDetector;

struct IInputProvider {
    virtual ~IInputProvider() = default;
    /// Where a trooper means to go, on the ground and of any length; zero while he stands.
    virtual Vector3 Input() const = 0;
};

class FollowTransformMover final : public Referable, public IFixedUpdateable, public IInputProvider {
public:
    /// The data and the registries are assets. Animator and detector may be null.
    FollowTransformMover(const FollowTransformMoverData& data, CapsuleMover& characterController, Transform& toMove,
                         float movementSpeed, EnemiesContainerData& enemies, EnemyTrapsContainerData& enemyTraps,
                         Animator* animator, CharacterControllerCollisionDetector* collisionDetector);

    /// Without one it stands. Another target than the present one is unmeasured until the next step.
    void SetTarget(Transform* target);
    /// Puts the trooper there at a stroke.
    void SetPosition(const Transform& place);

    void OnFixedUpdate(float deltaTime) override;

    Vector3 Input() const override { return _input; }
    /// Along the ground, at the last step; the largest float while the target is unmeasured.
    float TargetDistance() const { return _targetDistance; }

private:
    static constexpr float k_unmeasured = std::numeric_limits<float>::max();

    float ApproachSpeed() const;
    /// Away from the middle of all that is too near; none when nothing is.
    std::optional<Vector3> GetEnemyEvadeDirection();
    void UpdateAnimator() const;
    void MoveBody(Vector3 way);
    Vector3 WayAround(Vector3 obstacle) const;

    const FollowTransformMoverData& _followTransformMoverData;
    Ref<CapsuleMover> _characterController;
    Ref<SmoothedMotion> _interpolatedTransform;
    Ref<Transform> _transform;
    Ref<Animator> _animator;
    float _movementSpeed;
    EnemiesContainerData& _enemiesContainerData;
    EnemyTrapsContainerData& _enemyTrapsContainerData;
    LayerMask _enemyLayers;
    std::vector<Collider*> _nearby;

    Ref<Transform> _targetTransform;
    float _targetDistance = k_unmeasured;
    Vector3 _input;
    Vector3 _currentDirection;

    std::optional<Vector3> _obstacle;  // the normal of what the body has run into since its last move
    unsigned _collisionCount = 0;      // moves that have run into something; on a detour, those that are left of it
    std::optional<Vector3> _movingToBecomeUnstuckDirection;  // none unless he is on a detour
};

}  // namespace Veskar::Mirel::Game::Squads
