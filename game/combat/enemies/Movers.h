#pragma once

// How an enemy without a state machine gets about. It is given a mover at each spawn, which sets the velocity of its
// body once a step. Movers are small values that lie inside their enemy: a spawn allocates nothing, and a step follows
// no pointer to find them.

#include <optional>
#include <variant>

#include "engine/physics/Body.h"
#include "game/combat/enemies/data/MoverData.h"
#include "game/common/actors/TargetContainerData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
struct IEnemyPhaseData;
}

namespace Veskar::Mirel::Game::Enemies {

/// Whom there is to chase, and how fast the hero can run away. Both lie in assets.
struct Prey {
    TargetContainerData& Targets;
    const Stat& PlayerMovementSpeed;
};

/// Keeps to one target for as long as that is in play, then takes the closest of those that are left.
class FollowTargetMover {
public:
    /// A target within this squared distance is close enough to end the search.
    static constexpr float MinDistance = 20;

    /// Faces its first target at once.
    FollowTargetMover(const FollowTargetMoverData& data, Body& body, const Prey& prey);

    void OnFixedUpdate(Body& body, Transform& transform);

private:
    Target* SetCurrentTarget(Vector3 position);
    float SpeedAt(float squaredDistance) const;

    const FollowTargetMoverData* _data;
    Ref<Target> _currentTarget;
    const Stat* _playerMovementSpeed;
    TargetContainerData* _targets;
};

/// Flies straight on, as the members of a flock do.
class SingleDirectionMover {
public:
    SingleDirectionMover(const Stat& movementSpeed, Vector3 direction, Body& body);

    void OnFixedUpdate(Body& body, Transform& transform) const;

private:
    const Stat* _movementSpeed;
    Vector3 _direction;
    Quaternion _heading;
};

struct StaticMover {
    void OnFixedUpdate(Body&, Transform&) const {}
};

using Mover = std::variant<StaticMover, FollowTargetMover, SingleDirectionMover>;

/// Makes the movers of one enemy, life after life. What class its description has is asked only once.
class MoverFactory {
public:
    explicit MoverFactory(const IMoverData* moverData = nullptr);

    /// A member of a flock that is given a direction flies along it, whatever its description says.
    Mover GetProvider(const GameplaySequencing::IEnemyPhaseData* phaseData, Body& body, const Prey& prey,
                      std::optional<Vector3> direction) const;
    /// Throws for a description that is missing or of an unknown class.
    Mover GetProvider(Body& body, const Prey& prey) const;

private:
    const IMoverData* _moverData;
    const FollowTargetMoverData* _followTargetData;
    bool _isStatic;
};

}  // namespace Veskar::Mirel::Game::Enemies
