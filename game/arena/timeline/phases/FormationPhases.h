#pragma once

// Groups and flocks: whole formations at an interval, each just beyond the edge of the view. A side that lies
// beyond a wall gives its turn to the next.

#include <span>

#include "engine/base/Random.h"
#include "game/arena/timeline/data/PhaseData.h"
#include "game/arena/timeline/phases/EnemyPhase.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

class FormationPhase : public TimedEnemyPhase {
public:
    void OnUpdate(float deltaTime) final;

protected:
    /// Throws for data without a shape. Without zones it takes any side, the top twice as often as the others.
    template <class Data>
    FormationPhase(const Data& data, const PhaseStart& start, std::span<const BoundsZone> zones)
        : TimedEnemyPhase(data, start), _shape(Required(data.Shape.get())), _zones(zones) {}

    Walls GetWalls() const { return _start.Setting.ViewBounds.GetWalls(); }

private:
    static const IShapeData& Required(const IShapeData* shape);
    virtual void SpawnFormation(Vector3 centre, std::span<const Vector3> positions) = 0;
    /// From the origin to the nearest member, however little the screen shows.
    virtual float LeastDistance() const { return 0; }
    std::string MissingEnemyMessage(int enemyIndex) const final;
    Vector3 DrawCentre();

    const IShapeData& _shape;
    std::span<const BoundsZone> _zones;
    RandomGenerator _random;
};

/// Whoever would stand beyond a wall comes on the other side of the middle, and as far from it.
class GroupEnemyPhase final : public FormationPhase {
public:
    GroupEnemyPhase(const GroupEnemyPhaseData& data, const PhaseStart& start);

private:
    void SpawnFormation(Vector3 centre, std::span<const Vector3> positions) override;
    Vector3 KeepWithinWalls(Vector3 position, Vector3 centre);
};

/// Its members fly side by side, straight at where the origin was, and their lane is shown as they set off.
/// In a walled arena it has only the members whose places lie within the walls.
class FlockEnemyPhase final : public FormationPhase {
public:
    FlockEnemyPhase(const FlockEnemyPhaseData& data, const PhaseStart& start);

private:
    void SpawnFormation(Vector3 centre, std::span<const Vector3> positions) override;
    float LeastDistance() const override;

    int _layer;
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
